#pragma once

class Inventory;
class PlayerInfoStatic;

/// Base class for the topics of the collection. Each topic is a class with some of the collection's operations, and
/// `Inventory` inherits from all of them.
class InventoryTopic {
protected:
    explicit InventoryTopic(Inventory& inventory) : inventory(inventory) {}
    InventoryTopic(const InventoryTopic&) = delete;

    Inventory& inventory;
};
