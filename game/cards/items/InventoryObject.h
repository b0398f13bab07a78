#pragma once

#include "game/cards/items/ScriptableObjectInventory.h"

/// An inventory whose slots refer to the items of a database.
struct InventoryObject {
    std::string saveFilename;
    InventoryDatabaseObject database;
    ScriptableObjectInventory container;

    void Save() const;
    /// Returns false and keeps the items if there is no readable file.
    bool Load();
    void DeleteSaveFile() const;
    void Clear() { container = {}; }
    /// For testers: replaces the contents with one of each item.
    void DebugFill();

    void AddItem(const InventorySlot::Item& item, int amount);
    /// Does nothing if the database doesn't know the id.
    void AddItem(int itemId, int amount) { AddItem(database.GetItemObject(itemId), amount); }
    void RemoveItem(const InventorySlot::Item& item) { container.RemoveItem(item); }
    bool HasItem(const InventorySlot::Item& item) const { return container.Contains(item); }

    void Describe(engine::Fields& f);

private:
    static constexpr auto form = InventoryItemDynamicDataCatalog::Form::Binary;
};
