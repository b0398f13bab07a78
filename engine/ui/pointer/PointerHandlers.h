#pragma once

#include "engine/ui/pointer/PointerEvent.h"

namespace engine {

struct WindowEvent;

// Additional base classes for components that react to pointers and keys. Presses, drops and turns of the wheel go to
// the nearest object, from the one under the pointer upward, that has a handler for them.

class HoverHandler {
public:
    virtual ~HoverHandler() = default;
    /// Called on the object that the pointer enters and on all its ancestors that the pointer wasn't over before.
    virtual void OnPointerEnter(PointerEvent&) {}
    virtual void OnPointerExit(PointerEvent&) {}
};

class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(PointerEvent&) {}
    virtual void OnPointerUp(PointerEvent&) {} ///< Also called if the pointer is released elsewhere.
};

/// Handles a press and release on the same object. Dragging another object, such as a list, prevents the click.
class ClickHandler {
public:
    virtual ~ClickHandler() = default;
    virtual void OnPointerClick(PointerEvent&) = 0;
};

/// Handles drags. A drag begins once the pointer has moved a little. `OnEndDrag` is called even if it is cancelled.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) {}
    virtual void OnEndDrag(PointerEvent&) {}
};

/// Handles drags that end over this object. `OnDrop` is called before the dragged object's `OnEndDrag`. An object that
/// follows the finger must let touches through, or else it is in the way of the drop.
class DropHandler {
public:
    virtual ~DropHandler() = default;
    virtual void OnDrop(PointerEvent&) = 0;
};

class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual void OnWheel(PointerEvent&) = 0;
};

/// Handles keyboard input, which goes to one object at a time: see `PointerRouter::SetFocus`.
class KeyHandler {
public:
    virtual ~KeyHandler() = default;
    virtual void OnKey(const WindowEvent& event) = 0; ///< Called when a key is pressed or text is typed.
    virtual void OnFocus(bool) {}
};

/// Called when Enter is pressed while the object has the focus.
class SubmitHandler {
public:
    virtual ~SubmitHandler() = default;
    virtual void OnSubmit() = 0;
};

} // namespace engine
