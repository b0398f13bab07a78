/*
 * Turns window events into calls on the handlers of UI objects. `Handle` finds the pointer's
 * `Tracked` entry, updates its position and target, which sends the hover calls, and then passes
 * it to `Press`, `Move` or `Release`. A press fixes who gets the release, click and drag, and
 * these stay in the entry until the release clears them. Keys and text skip all this and go to the
 * object in `focus`.
 */
#include "engine/ui/pointer/PointerRouter.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiScreen.h"
#include "engine/ui/pointer/PointerHandlers.h"
#include "engine/ui/widgets/Button.h"
#include "engine/window/Window.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <map>

namespace engine {
namespace {

using Kind = WindowEvent::Kind;

/// Returns how far a press may move before it becomes a drag, in pixels: about as much as a fingertip trembles.
float DragThreshold() {
    const glm::vec2 screen = Window::Size();
    // On a screen of 1080 by 1920 pixels this is about 14. Small windows still get 4.
    return std::max(4.0f, std::min(screen.x, screen.y) * 0.013f);
}

/// Returns how far `CancelStrayPress` lets a press move, in pixels: 50 units of a canvas that is 1080 wide.
float PressThreshold() {
    const glm::vec2 screen = Window::Size();
    return std::min(screen.x, screen.y) * 50 / 1080;
}

// Inactive components don't count, so the search in `Nearest` goes on to the parent if an object
// has only disabled handlers.
template <class Handler> bool Has(const SceneObject& object) {
    for (Component* component : object.Components())
        if (component->IsActive() && detail::CastComponent<Handler>(component)) return true;
    return false;
}

/// Returns the nearest object, from this one upward, that has such a handler.
template <class Handler> SceneObject* Nearest(SceneObject* object) {
    for (; object != nullptr; object = object->Parent())
        if (Has<Handler>(*object)) return object;
    return nullptr;
}

/// Calls all active handlers on an object. If one throws, the others are still called.
template <class Handler, class Call> void Tell(SceneObject* object, Call call) {
    if (object == nullptr) return;
    // A handler may add or remove components while the loop runs, which would upset a loop over
    // the object's own list.
    const std::vector<Component*> components(object->Components().begin(), object->Components().end());
    for (Component* component : components) { // components that were destroyed in the meantime are no longer active
        auto* handler = component->IsActive() ? detail::CastComponent<Handler>(component) : nullptr;
        if (handler == nullptr) continue;
        try {
            call(*handler);
        } catch (...) {
            Log::CurrentException(component->DebugName() + " pointer event");
        }
    }
}
template <class Handler> void Tell(SceneObject* object, void (Handler::*method)(PointerEvent&), PointerEvent& event) {
    Tell<Handler>(object, [&](Handler& handler) { (handler.*method)(event); });
}

// What is remembered of one pointer between events. The two targets are chosen at the press and
// don't change when the pointer moves on, unlike `event.target`.
struct Tracked {
    PointerEvent event;
    Ref<SceneObject> clickTarget, dragTarget;
    bool isDown = false;
};
std::map<int, Tracked> pointers;
Ref<SceneObject> focus;

void SetTarget(Tracked& pointer, SceneObject* target) {
    SceneObject* old = pointer.event.target.Get();
    if (old == target) return;
    // The target is replaced before the calls, so exit handlers already see the new one in the
    // event.
    pointer.event.target = target;
    for (SceneObject* at = old; at != nullptr; at = at->Parent())
        if (target == nullptr || !target->IsBelow(*at)) Tell(at, &HoverHandler::OnPointerExit, pointer.event);
    // Objects that contain both the old and the new target get neither call. The list is collected
    // from the inside out and told in reverse, so a parent hears of the pointer before its
    // children.
    std::vector<Ref<SceneObject>> entered;
    for (SceneObject* at = target; at != nullptr; at = at->Parent())
        if (old == nullptr || !old->IsBelow(*at)) entered.push_back(at);
    for (std::size_t i = entered.size(); i-- > 0;) Tell(entered[i].Get(), &HoverHandler::OnPointerEnter, pointer.event);
}

void Press(Tracked& pointer) {
    PointerEvent& event = pointer.event;
    SceneObject* target = event.target.Get();
    pointer.isDown = true;
    event.pressPosition = event.position;
    event.isDragging = false;
    event.canClick = true;
    event.used = false;
    // The three handlers may be on different objects. A button in a list can take the press and
    // the click while the list gets the drag.
    event.pressed = Nearest<PressHandler>(target);
    pointer.clickTarget = Nearest<ClickHandler>(target);
    pointer.dragTarget = Nearest<DragHandler>(target);
    // A press outside the focused object takes its focus away. This comes before `OnPointerDown`,
    // so that a handler can set the focus there and keep it.
    if (focus && (target == nullptr || !target->IsBelow(*focus))) PointerRouter::SetFocus(nullptr);
    Tell(event.pressed.Get(), &PressHandler::OnPointerDown, event);
}

/// Releases a button, without clicking it, if the pointer has moved too far away.
void CancelStrayPress(PointerEvent& event) {
    if (!event.pressed || event.pressed->GetComponent<Button>() == nullptr) return;
    if (glm::distance(event.position, event.pressPosition) <= PressThreshold()) return;
    event.canClick = false;
    Tell(event.pressed.Get(), &PressHandler::OnPointerUp, event);
    event.pressed = nullptr;
}

void Move(Tracked& pointer) {
    PointerEvent& event = pointer.event;
    if (!pointer.isDown) return;
    // Without a drag target no drag can begin, so a press that wanders off is cancelled by
    // distance instead.
    if (!pointer.dragTarget) return CancelStrayPress(event);
    if (!event.isDragging) {
        if (glm::distance(event.position, event.pressPosition) < DragThreshold()) return;
        event.isDragging = true;
        event.dragged = pointer.dragTarget;
        // The movement up to the threshold isn't lost: the first `OnDrag` below gets the same
        // delta as `OnBeginDrag`.
        event.delta = event.position - event.pressPosition;
        if (event.pressed != event.dragged) { // for example, a list takes over from a button
            event.canClick = false;
            Tell(event.pressed.Get(), &PressHandler::OnPointerUp, event);
            // With `pressed` empty, `Release` doesn't send a second `OnPointerUp`.
            event.pressed = nullptr;
        }
        Tell(event.dragged.Get(), &DragHandler::OnBeginDrag, event);
    }
    // `dragged` is read again here, so if `OnBeginDrag` has put another object there, that one
    // gets the movement.
    Tell(event.dragged.Get(), &DragHandler::OnDrag, event);
}

// If `counts` is false, the pointer was cancelled. Handlers still get `OnPointerUp` and
// `OnEndDrag`, so they can clean up, but there is no click or drop.
void Release(Tracked& pointer, bool counts) {
    PointerEvent& event = pointer.event;
    if (!pointer.isDown) return;
    pointer.isDown = false;
    Tell(event.pressed.Get(), &PressHandler::OnPointerUp, event);
    // The handlers are compared, not the objects under the pointer, so a press on a button's label
    // and a release on its icon is still a click.
    if (counts && event.canClick && pointer.clickTarget &&
        pointer.clickTarget == Nearest<ClickHandler>(event.target.Get()))
        Tell(pointer.clickTarget.Get(), &ClickHandler::OnPointerClick, event);
    if (counts && event.isDragging) Tell(Nearest<DropHandler>(event.target.Get()), &DropHandler::OnDrop, event);
    if (event.isDragging) Tell(event.dragged.Get(), &DragHandler::OnEndDrag, event);
    // The entry outlives the press, so whatever belongs to it is cleared only now, after the last
    // handler has seen it.
    event.isDragging = event.canClick = false;
    event.pressed = event.dragged = nullptr;
    pointer.clickTarget = pointer.dragTarget = nullptr;
    if (event.pointer != 0) SetTarget(pointer, nullptr); // a lifted finger hovers over nothing
}

void Type(const WindowEvent& event) {
    SceneObject* object = focus.Get();
    if (object == nullptr) return;
    Tell<KeyHandler>(object, [&](KeyHandler& handler) { handler.OnKey(event); });
    // The focus is read again because `OnKey` may have moved it. Holding Enter down submits only
    // once.
    if (event.kind == Kind::KeyDown && event.key == Key::Enter && !event.repeated)
        Tell<SubmitHandler>(focus.Get(), [](SubmitHandler& handler) { handler.OnSubmit(); });
}

void Handle(const WindowEvent& happened) {
    switch (happened.kind) {
    case Kind::KeyDown:
    case Kind::Text: return Type(happened);
    case Kind::PointerDown:
    case Kind::PointerMove:
    case Kind::PointerUp:
    case Kind::PointerCancel:
    case Kind::Wheel: break;
    default: return;
    }
    if (happened.button != 0) return; // the other buttons are for the world
    Tracked& pointer = pointers[happened.pointer];
    PointerEvent& event = pointer.event;
    event.pointer = happened.pointer;
    const glm::vec2 position = Input::ToScreen(happened.position);
    // A new touch can land far from the last one, and that jump isn't a movement.
    event.delta = happened.kind == Kind::PointerDown ? glm::vec2(0) : position - event.position;
    event.position = position;
    // This must come before the calls below, since a release compares its click target with what
    // is under the pointer now.
    SetTarget(pointer, UiScreen::ObjectAt(position));
    switch (happened.kind) {
    case Kind::PointerDown: return Press(pointer);
    case Kind::PointerMove: return Move(pointer);
    case Kind::PointerUp: return Release(pointer, true);
    case Kind::PointerCancel: return Release(pointer, false);
    case Kind::Wheel:
        event.wheel = happened.wheel;
        return Tell(Nearest<WheelHandler>(event.target.Get()), &WheelHandler::OnWheel, event);
    default: return;
    }
}

// This stands below `pointers` and `focus`, so both are constructed before events can arrive.
const PermanentSubscription hooked(Input::onEvent, &Handle);

} // namespace

bool PointerRouter::IsOverUi(int pointer) {
    const Input::Pointer* known = Input::FindPointer(pointer);
    return known != nullptr && UiScreen::ObjectAt(known->position) != nullptr;
}

SceneObject* PointerRouter::Focus() { return focus.Get(); }

void PointerRouter::SetFocus(SceneObject* object) {
    if (focus == object) return;
    SceneObject* old = focus.Get();
    // The focus changes before either object is told, so a handler that calls `Focus` in `OnFocus`
    // gets the new object.
    focus = object;
    Tell<KeyHandler>(old, [](KeyHandler& handler) { handler.OnFocus(false); });
    Tell<KeyHandler>(focus.Get(), [](KeyHandler& handler) { handler.OnFocus(true); });
}

} // namespace engine
