#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/scene/Component.h"
#include "game/cards/items/InventoryObject.h"

/// A widget for one slot of an inventory.
class InventorySlotUI : public engine::Component {
public:
    std::optional<InventoryItemDynamicData> slot;

    virtual void SetItem(const InventoryItemDynamicData& item) { slot = item; }
    virtual bool IsEmptySlot() const { return !slot || slot->id == -1; }
};

/// Base class for screens with a widget for each slot of an inventory.
class InventoryUIBase : public engine::Component {
public:
    engine::BoundEvent updateEvent;

    virtual void CreateSlots() = 0;
    virtual void ClearSlots() = 0;
    virtual void OnItemTouched(InventorySlotUI& widget) = 0;
    virtual void RefreshSlots();

    enum class EventKind { PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick };
    // These do nothing if the object has no `EventTrigger`.
    static void AddEvent(engine::SceneObject& target, EventKind kind, std::function<void()> action);
    static void RemoveAllEvents(engine::SceneObject& target);
};

/// Base class for screens that show an `InventoryObject`.
class InventoryUI : public InventoryUIBase {
public:
    InventoryObject inventory;

    void OnItemTouched(InventorySlotUI&) override {}
    void Describe(engine::Fields& f) override;
};
