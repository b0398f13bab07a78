#pragma once

#include "engine/core/Event.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/pointer/PointerHandlers.h"

/// An item that can be picked up with a drag or a tap, and then follows the pointer. If it is dropped on a `DropZone`,
/// it moves into the zone; anywhere else, it returns to its original place.
class Draggable : public engine::Component, public engine::DragHandler, public engine::ClickHandler {
public:
    /// The item that is being carried, or null.
    inline static engine::Ref<Draggable> ActiveDraggable;

    engine::Event<int /*sibling index*/> OnBeginDragCallback;
    engine::Event<> OnEndDragCallback;

    /// Sets the object that becomes the item's parent while it is carried. It should be drawn above all others.
    void Initialize(engine::SceneObject& carrier) { dragTransform = &carrier; }
    void DroppedInZone(engine::SceneObject& zone);
    void ResetParent();
    void Follow(const glm::vec3& position) { Transform().SetPosition(position); }

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent&) override { PutDown(); }
    void OnPointerClick(engine::PointerEvent& event) override;

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnUpdate() override;

private:
    bool IsCarried() const { return ActiveDraggable.Get() == this; }
    void PutDown();
    void MoveInto(engine::SceneObject& parent);

    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::SceneObject> dragTransform, oldParent;
    bool inZone = false;
    int siblingIndex = 0;
    std::uint64_t pickedUpInFrame = 0;
};
