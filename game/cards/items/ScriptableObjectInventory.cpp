/*
 * Pairs each record with the shared item that it belongs to, and converts the slots to and from
 * the plain records that are stored. Removing and searching compare the item pointers and not the
 * ids.
 */
#include "game/cards/items/ScriptableObjectInventory.h"

#include <algorithm>

void InventorySlot::CreateSlot(Item item, int amount, int level) {
    // The id must be read before the next line moves the item away. Without an item it is -1.
    data = {.id = item ? item->id : -1, .level = level, .amount = amount, .isLocked = false};
    itemObject = std::move(item);
}

std::vector<InventoryItemDynamicData> ScriptableObjectInventory::GetSlotItems() const {
    std::vector<InventoryItemDynamicData> records;
    for (const InventorySlot& slot : slots) records.push_back(slot.data);
    return records;
}

void ScriptableObjectInventory::Deserialize(const std::vector<InventoryItemDynamicData>& records,
                                            const InventoryDatabaseObject& database) {
    slots.clear();
    // For an unknown item the constructor sets the id to -1, so the stored id is put back. A
    // record with id 42 still has 42 when it is saved again.
    for (const InventoryItemDynamicData& record : records)
        slots.emplace_back(database.GetItemObject(record.id), record.amount, record.level).data.id =
            record.id; // the player also keeps unknown items
}

void ScriptableObjectInventory::RemoveItem(const InventorySlot::Item& item) {
    const auto found = std::ranges::find(slots, item, &InventorySlot::itemObject);
    if (found != slots.end()) slots.erase(found);
}

bool ScriptableObjectInventory::Contains(const InventorySlot::Item& item) const {
    return std::ranges::find(slots, item, &InventorySlot::itemObject) != slots.end();
}

void ScriptableObjectInventory::Validate() {
    // Slots without an item are skipped, so they keep their stored id.
    for (InventorySlot& slot : slots)
        if (slot.itemObject) slot.data.id = slot.itemObject->id;
}
