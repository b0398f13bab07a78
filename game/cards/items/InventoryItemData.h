#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// A type of item, for inventories of things other than cards.
struct InventoryItemStaticData {
    int id = -1;
    std::string name, type, rarity;
    void Describe(engine::Fields& f);
};

/// What the player has of a type of item. The default values stand for an empty slot.
struct InventoryItemDynamicData {
    int id = -1, level = 0, amount = 0;
    bool isSelected = false, isNew = false, isLocked = true;

    void Describe(engine::Fields& f);
    bool operator==(const InventoryItemDynamicData&) const = default;
};

/// An inventory's file in the player's folder.
struct InventoryItemDynamicDataCatalog {
    enum class Form { Binary, Json };

    std::vector<InventoryItemDynamicData> items;
    void Describe(engine::Fields& f);

    static std::filesystem::path PathOf(const std::string& fileName, Form form);
    /// Returns nothing if there is no file. An unreadable file is moved aside with a warning.
    static std::optional<InventoryItemDynamicDataCatalog> Read(const std::string& fileName, Form form);
    void Write(const std::string& fileName, Form form) const;
};
