#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/scene/Component.h"
#include "game/cards/items/InventoryObject.h"

/// The base of a widget that shows one slot.
class InventorySlotUI : public engine::Component {
public:
    std::optional<InventoryItemDynamicData> slot;

    virtual void SetItem(const InventoryItemDynamicData& item) { slot = item; }
    virtual bool IsEmptySlot() const { return !slot || slot->id == -1; }
};

/// The base of a screen with one widget for each slot of an inventory.
class InventoryUIBase : public engine::Component {
public:
    engine::BoundEvent updateEvent;

    virtual void CreateSlots() = 0;
    virtual void ClearSlots() = 0;
    virtual void OnItemTouched(InventorySlotUI& widget) = 0;
    virtual void RefreshSlots();

    enum class EventKind { PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick };
    // Both do nothing for an object without an `EventTrigger`.
    static void AddEvent(engine::SceneObject& target, EventKind kind, std::function<void()> action);
    static void RemoveAllEvents(engine::SceneObject& target);
};

/// The same for an `InventoryObject`.
class InventoryUI : public InventoryUIBase {
public:
    InventoryObject inventory;

    void OnItemTouched(InventorySlotUI&) override {}
    void Describe(engine::Fields& f) override;
};
