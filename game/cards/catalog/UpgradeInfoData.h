#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What the upgrades of a rarity or of a single card cost and give. Entry i is for the step from level i to the next.
/// The last entry only marks the top level.
struct InventoryItemUpgrade {
    std::string rarity;
    std::vector<int> currency;   ///< In coins.
    std::vector<int> required;   ///< In copies of the card.
    std::vector<int> experience; ///< The experience that the player gains.
    void Describe(engine::Fields& f);

    int TopLevel() const { return static_cast<int>(required.size()) - 1; }
};

/// The upgrade table. Cards whose rarity has no row use their own upgrades.
struct UpgradeInfoData {
    std::vector<InventoryItemUpgrade> upgrade;
    void Describe(engine::Fields& f);

    /// Returns nullptr if the rarity has no row.
    const InventoryItemUpgrade* Find(const std::string& rarity) const;
    /// Throws if the rarity has no row.
    const InventoryItemUpgrade& Of(const std::string& rarity) const;
    int maxOwnLevels = 0; ///< The highest number of levels of a card with its own upgrades.
    /// Returns the highest number of levels that any card has.
    int MaxLevel() const;
};
