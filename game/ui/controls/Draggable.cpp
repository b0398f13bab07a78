/*
 * Lets one item at a time be carried, which the shared `ActiveDraggable` enforces; drags and taps
 * both begin in `OnBeginDrag`. A zone must call `DroppedInZone` before `PutDown` ends the
 * carrying, because `PutDown` sends the item home unless `inZone` is set.
 */
#include "game/ui/controls/Draggable.h"

#include "engine/input/Input.h"
#include "engine/ui/UiScreen.h"
#include "game/ui/controls/DropZone.h"

static const engine::Registered<Draggable> registeredDraggable;

void Draggable::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("canvasGroup", canvasGroup)("dragTransform", dragTransform);
}

void Draggable::OnStart() {
    // Recorded once, so the item returns here even after it has been in a zone.
    oldParent = object->Parent();
    if (!canvasGroup) canvasGroup = object->GetOrAddComponent<engine::CanvasGroup>();
}

void Draggable::OnPointerClick(engine::PointerEvent& event) { OnBeginDrag(event); }

void Draggable::OnBeginDrag(engine::PointerEvent& event) {
    if (event.used || ActiveDraggable) return;
    inZone = false;
    siblingIndex = object->SiblingIndex();
    pickedUpInFrame = engine::Time::Frame();
    OnBeginDragCallback(siblingIndex);
    ActiveDraggable = this;
    canvasGroup->blocksPointer = false; // so that the zone beneath receives the drop
    if (dragTransform) object->SetParent(dragTransform.Get());
}

void Draggable::OnDrag(engine::PointerEvent& event) {
    if (IsCarried()) Follow(glm::vec3(event.position, 0));
}

/// After a tap, the item is carried until the next press. A press on another item is ignored.
void Draggable::OnUpdate() {
    if (!IsCarried()) return;
    const glm::vec2 pointer = engine::Input::PointerPosition();
    Follow(glm::vec3(pointer, 0));
    // A press in the frame of the pick-up doesn't count, or it could put the item down at once.
    if (!engine::Input::WasPointerPressed() || engine::Time::Frame() == pickedUpInFrame) return;
    if (const engine::SceneObject* beneath = engine::UiScreen::ObjectAt(pointer)) {
        if (beneath->GetComponentInParent<Draggable>() != nullptr) return;
        if (const auto* zone = beneath->GetComponentInParent<DropZone>()) DroppedInZone(*zone->object);
    }
    PutDown();
}

void Draggable::PutDown() {
    if (!IsCarried()) return;
    ActiveDraggable = nullptr;
    canvasGroup->blocksPointer = true;
    // Listeners already find `ActiveDraggable` empty, but an item that missed the zones hasn't
    // returned to its parent yet.
    OnEndDragCallback();
    if (!inZone) ResetParent();
}

void Draggable::DroppedInZone(engine::SceneObject& zone) {
    if (!IsCarried()) return;
    inZone = true;
    MoveInto(zone);
}

void Draggable::ResetParent() {
    inZone = false;
    MoveInto(*oldParent);
    // Siblings may have left meanwhile: with 3 children including this item, a stored index of 4
    // becomes 2.
    object->SetSiblingIndex(std::min(siblingIndex, static_cast<int>(oldParent->Children().size()) - 1));
}

void Draggable::MoveInto(engine::SceneObject& parent) {
    object->SetParent(&parent);
    Transform().SetLocalPosition({0, 0, 0});
}
