#pragma once

class Inventory;
class PlayerInfoStatic;

/// The collection has many operations. Each topic is a class of its own that works on the one collection, and
/// `Inventory` brings them together.
class InventoryTopic {
protected:
    explicit InventoryTopic(Inventory& inventory) : inventory(inventory) {}
    InventoryTopic(const InventoryTopic&) = delete;

    Inventory& inventory;
};
