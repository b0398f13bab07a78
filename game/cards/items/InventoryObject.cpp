/*
 * Ties the slots to a database and a file. Saving reduces the slots to their records, and loading
 * pairs each record with its item again, so the database must be filled before `Load`.
 */
#include "game/cards/items/InventoryObject.h"

#include "engine/core/Fields.h"
#include "engine/platform/Files.h"

void InventoryObject::Describe(engine::Fields& f) { f("saveFilename", saveFilename)("database", database); }

void InventoryObject::Save() const {
    InventoryItemDynamicDataCatalog{container.GetSlotItems()}.Write(saveFilename, form);
}

bool InventoryObject::Load() {
    const auto stored = InventoryItemDynamicDataCatalog::Read(saveFilename, form);
    if (stored) container.Deserialize(stored->items, database);
    return stored.has_value();
}

void InventoryObject::DeleteSaveFile() const {
    engine::RemoveFile(InventoryItemDynamicDataCatalog::PathOf(saveFilename, form));
}

void InventoryObject::DebugFill() {
    Clear();
    for (const auto& item : database.itemObjects) AddItem(item, 1);
}

void InventoryObject::AddItem(const InventorySlot::Item& item, int amount) {
    // Unknown ids and empty database entries arrive here as nullptr.
    if (!item) return;
    // Slots are matched by id, so adding 3 to a slot with 2 gives 5 and no second slot.
    for (InventorySlot& slot : container.slots)
        if (slot.itemObject && slot.itemObject->id == item->id) return slot.AddAmount(amount);
    container.slots.emplace_back(item, amount);
}
