/*
 * Finds item types by their position in the list, so an item's id must equal its index.
 */
#include "game/cards/items/InventoryDatabaseObject.h"

#include "engine/core/Fields.h"

void InventoryItemObject::Describe(engine::Fields& f) {
    f("id", id)("uiImage", uiImage)("name", name)("description", description);
}

void InventoryDatabaseObject::Describe(engine::Fields& f) {
    f("itemObjects", itemObjects);
    if (!f.Reading()) return;
    // Empty entries are skipped but still count: in {A, nullptr, C}, C gets id 2.
    for (int id = 0; id < std::ssize(itemObjects); ++id)
        if (itemObjects[id]) itemObjects[id]->id = id;
}

std::shared_ptr<const InventoryItemObject> InventoryDatabaseObject::GetItemObject(int id) const {
    return id >= 0 && id < std::ssize(itemObjects) ? itemObjects[id] : nullptr;
}
