#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What a kind of item is, for inventories of things that aren't cards.
struct InventoryItemStaticData {
    int id = -1;
    std::string name, type, rarity;
    void Describe(engine::Fields& f);
};

/// What the player has of one kind of item. As it is made, it stands for an empty slot.
struct InventoryItemDynamicData {
    int id = -1, level = 0, amount = 0;
    bool isSelected = false, isNew = false, isLocked = true;

    void Describe(engine::Fields& f);
    bool operator==(const InventoryItemDynamicData&) const = default;
};

/// The file of an inventory, in the player's folder.
struct InventoryItemDynamicDataCatalog {
    enum class Form { Binary, Json };

    std::vector<InventoryItemDynamicData> items;
    void Describe(engine::Fields& f);

    static std::filesystem::path PathOf(const std::string& fileName, Form form);
    /// None without a file. One that can't be understood is set aside, with a warning.
    static std::optional<InventoryItemDynamicDataCatalog> Read(const std::string& fileName, Form form);
    void Write(const std::string& fileName, Form form) const;
};
