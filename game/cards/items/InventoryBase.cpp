/*
 * Keeps a plain list of item records, found by id, and replaces it as a whole when its file is
 * read. Adding and removing change only the list in memory, so the caller must save afterwards.
 */
#include "game/cards/items/InventoryBase.h"

static const engine::Registered<InventoryBase> registeredInventoryBase;
static const engine::Registered<CommonInventory> registeredCommonInventory;

void InventoryBase::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("saveFileName", saveFileName);
}

bool InventoryBase::Read(Form form) {
    auto stored = InventoryItemDynamicDataCatalog::Read(saveFileName, form);
    if (stored) container = std::move(stored->items);
    return stored.has_value();
}

// An item that is already there only gains amount and keeps its flags. A new record must set
// `isLocked`, because records are locked by default.
void InventoryBase::AddItem(int itemId, int amount) {
    const auto found = std::ranges::find(container, itemId, &InventoryItemDynamicData::id);
    if (found != container.end()) found->amount += amount;
    else container.push_back({.id = itemId, .amount = amount, .isNew = true, .isLocked = false});
}

// Removes the whole record, whatever its amount.
void InventoryBase::RemoveItem(int itemId) {
    const auto found = std::ranges::find(container, itemId, &InventoryItemDynamicData::id);
    if (found != container.end()) container.erase(found);
}

bool InventoryBase::Contains(int itemId) const {
    return std::ranges::find(container, itemId, &InventoryItemDynamicData::id) != container.end();
}
