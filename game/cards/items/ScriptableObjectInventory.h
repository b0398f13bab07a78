#pragma once

#include "game/cards/items/InventoryDatabaseObject.h"
#include "game/cards/items/InventoryItemData.h"

/// A type of item, and what the player has of it.
struct InventorySlot {
    using Item = std::shared_ptr<const InventoryItemObject>;

    Item itemObject; ///< nullptr if the type is unknown.
    InventoryItemDynamicData data;

    explicit InventorySlot(const InventoryItemDynamicData& record) : data(record) {}
    InventorySlot(Item item, int amount, int level = 0) { CreateSlot(std::move(item), amount, level); }

    void CreateSlot(Item item, int amount, int level);
    void AddAmount(int amount) { data.amount += amount; }
    void RemoveAmount(int amount) { data.amount = std::max(0, data.amount - amount); }
    void SetLevel(int level) { data.level = level; }
};

/// The slots of an `InventoryObject`.
struct ScriptableObjectInventory {
    std::vector<InventorySlot> slots;

    std::vector<InventoryItemDynamicData> GetSlotItems() const;
    void Deserialize(const std::vector<InventoryItemDynamicData>& records, const InventoryDatabaseObject& database);
    void RemoveItem(const InventorySlot::Item& item);
    bool Contains(const InventorySlot::Item& item) const;
    /// Sets the id in each slot's record to the id of its item.
    void Validate();
};
