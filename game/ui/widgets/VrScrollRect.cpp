/*
 * Gives a drag either to this list or to the enclosing pager. `OnBeginDrag` compares the first
 * movement with the pager's axis and stores the pager in `outer` if it wins. The later calls
 * follow that field until `OnEndDrag` clears it.
 */
#include "game/ui/widgets/VrScrollRect.h"

#include "game/ui/widgets/VrScrollSnapBehaviour.h"

#include <cmath>

static const engine::Registered<VrScrollRect> registeredVrScrollRect;

void VrScrollRect::Describe(engine::Fields& f) {
    ScrollView::Describe(f);
    f("allowScrolling", allowScrolling)("minimumDragDistance", minimumDragDistance);
}

void VrScrollRect::PassOn(void (engine::DragHandler::*method)(engine::PointerEvent&),
                          engine::PointerEvent& event) const {
    for (engine::DragHandler* handler : outer->object->GetComponents<engine::DragHandler>()) (handler->*method)(event);
}

void VrScrollRect::OnBeginDrag(engine::PointerEvent& event) {
    outer = nullptr;
    dragDistance = 0;
    if (!allowScrolling) return;
    const engine::SceneObject* parent = object->Parent();
    outer = parent != nullptr ? parent->GetComponentInParent<VrScrollSnapBehaviour>() : nullptr;
    const int along = outer && outer->IsHorizontal() ? 0 : 1;
    // With a sideways pager, a first movement of (8, 3) goes to the pager and (3, 8) to the list.
    // A tie stays with the list.
    if (outer && std::abs(event.delta[along]) > std::abs(event.delta[1 - along]))
        return PassOn(&DragHandler::OnBeginDrag, event);
    outer = nullptr;
    ScrollView::OnBeginDrag(event);
}

void VrScrollRect::OnDrag(engine::PointerEvent& event) {
    if (!allowScrolling) return;
    if (outer) return PassOn(&DragHandler::OnDrag, event);
    // Movement is summed with its sign, so going back and forth cancels out. Once the sum reaches
    // the minimum it is frozen, and the list follows for the rest of the drag.
    if (std::abs(dragDistance) < minimumDragDistance) dragDistance += event.delta[horizontal ? 0 : 1];
    if (std::abs(dragDistance) >= minimumDragDistance) ScrollView::OnDrag(event);
}

void VrScrollRect::OnEndDrag(engine::PointerEvent& event) {
    if (outer) PassOn(&DragHandler::OnEndDrag, event);
    else ScrollView::OnEndDrag(event); // even if scrolling was locked during the drag
    outer = nullptr;
}
