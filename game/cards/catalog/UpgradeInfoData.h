#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What the upgrades of one rarity cost and give. Entry i belongs to the step from level i to level i + 1; the last one
/// says only that there is a top level.
struct InventoryItemUpgrade {
    std::string rarity;
    std::vector<int> currency;   ///< Coins.
    std::vector<int> required;   ///< Copies of the card.
    std::vector<int> experience; ///< What the player gains.
    void Describe(engine::Fields& f);

    int TopLevel() const { return static_cast<int>(required.size()) - 1; }
};

/// The upgrade table. A card whose rarity has no row brings its own steps.
struct UpgradeInfoData {
    std::vector<InventoryItemUpgrade> upgrade;
    void Describe(engine::Fields& f);

    /// None when there is no such rarity.
    const InventoryItemUpgrade* Find(const std::string& rarity) const;
    /// Throws when there is no such rarity.
    const InventoryItemUpgrade& Of(const std::string& rarity) const;
    int maxOwnLevels = 0; ///< Of a card that brings its own steps.
    /// The number of levels that the card with the most of them has.
    int MaxLevel() const;
};
