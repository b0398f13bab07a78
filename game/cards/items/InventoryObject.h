#pragma once

#include "game/cards/items/ScriptableObjectInventory.h"

/// An inventory that belongs to no scene, and whose slots point at the items of a database.
struct InventoryObject {
    std::string saveFilename;
    InventoryDatabaseObject database;
    ScriptableObjectInventory container;

    void Save() const;
    /// False, and nothing changes, when there is no file to read.
    bool Load();
    void DeleteSaveFile() const;
    void Clear() { container = {}; }
    /// For testers: one of each item, and nothing else.
    void DebugFill();

    void AddItem(const InventorySlot::Item& item, int amount);
    /// Nothing for an id that the database doesn't know.
    void AddItem(int itemId, int amount) { AddItem(database.GetItemObject(itemId), amount); }
    void RemoveItem(const InventorySlot::Item& item) { container.RemoveItem(item); }
    bool HasItem(const InventorySlot::Item& item) const { return container.Contains(item); }

    void Describe(engine::Fields& f);

private:
    static constexpr auto form = InventoryItemDynamicDataCatalog::Form::Binary;
};
