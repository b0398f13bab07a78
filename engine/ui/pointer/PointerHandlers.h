#pragma once

#include "engine/ui/pointer/PointerEvent.h"

namespace engine {

struct WindowEvent;

// What a component derives from, besides `Component`, to hear of pointers. An event goes to the nearest object, from
// the one under the pointer upward, that has a handler for it; all handlers there hear it.

class HoverHandler {
public:
    virtual ~HoverHandler() = default;
    virtual void OnPointerEnter(PointerEvent&) {} ///< Also when it enters a child. Each object on the way up hears it.
    virtual void OnPointerExit(PointerEvent&) {}
};

class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(PointerEvent&) {}
    virtual void OnPointerUp(PointerEvent&) {} ///< Of a press that began here, wherever it ends.
};

/// A press and release on the same object, without a drag between them.
class ClickHandler {
public:
    virtual ~ClickHandler() = default;
    virtual void OnPointerClick(PointerEvent&) = 0;
};

/// Begins once the pointer has moved a little, and always ends.
class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent&) {}
    virtual void OnEndDrag(PointerEvent&) {}
};

/// A drag ends over this object, which hears it before the dragged one does. What follows the finger must let touches
/// through.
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

/// The keyboard goes to one object at a time: see `PointerRouter::SetFocus`.
class KeyHandler {
public:
    virtual ~KeyHandler() = default;
    virtual void OnKey(const WindowEvent& event) = 0; ///< A key went down, or a text was typed.
    virtual void OnFocus(bool) {}
};

/// Enter was pressed while the object has the focus.
class SubmitHandler {
public:
    virtual ~SubmitHandler() = default;
    virtual void OnSubmit() = 0;
};

} // namespace engine
