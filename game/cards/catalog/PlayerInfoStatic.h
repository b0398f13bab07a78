#pragma once

#include "game/cards/catalog/CardWords.h"
#include "game/cards/catalog/UpgradeInfoData.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Fields;
}
struct PlayerInfoDynamic;

/// One number of a card: its value at each card level, and how merging and upgrades in a match change it.
struct CardStat {
    std::vector<float> levels;
    /// For each merge level, a factor or, if the first entry is 0, a number to add.
    std::vector<float> merge;
    std::vector<float> perk; ///< For each upgrade level, a number to add.

    enum class Merging { Multiplies, Divides }; ///< How factors are applied: damage is multiplied, times are divided.
    /// Returns the value at these levels. Levels beyond the end of a list use its last entry.
    float At(int level, int mergeLevel = 0, int perkLevel = 0, Merging merging = Merging::Divides) const;
};

/// A card: a tower that players collect. The record comes from the catalog, and also gives access to what the player
/// has of the card. Cards keep their address as long as the game runs.
class PlayerInfoStatic {
public:
    int id = 0; ///< The card's position in the catalog.
    std::string name;
    std::string type; ///< The row of a deck that the card belongs to.
    std::string baseColor, highlightColor;
    int arena = 0; ///< See `Arena`.
    std::string rarity;
    bool starter = false; ///< Whether every player owns the card from the beginning.

    /// Only used if the upgrade table has no row for the card's rarity.
    InventoryItemUpgrade ownUpgrades;
    static constexpr int statCount = 14;
    /// Index 0 is the overall rating, 6 the damage, 9 the seconds between attacks or other actions, 10 and 11 the
    /// card's two special stats.
    std::array<CardStat, statCount> stats;
    CardRole category1{};
    CardAim category2{};
    StatUnit category3{}, category4{};      ///< The units of the two special stats.
    std::string description1, description2; ///< Titles of the two special stats.
    std::string description3;               ///< What the card does.
    bool allowCompare = false;              ///< Whether the card's window compares it with a card of the deck.

    /// Whether players can't find the card. The "vip" fields are for players who have the season's pass.
    bool nonDiscoverable = false, vipNonDiscoverable = false;
    int discoverableSeason = 0, vipDiscoverableSeason = 0; ///< The first season in which the card can be found.
    bool shopRareDiscovery = false;                        ///< Whether chests that draw this card sometimes draw again.

    /// Returns whether the card is a fighter. A deck needs some fighters.
    bool Fights() const { return category1 == CardRole::Attack || category1 == CardRole::AOE; }
    void Describe(engine::Fields& f);

    // ------------------------------------------------ texts in the player's language
    std::string Name() const;
    std::string Description1() const;
    std::string Description2() const;
    std::string Description3() const;
    /// Returns what an upgrade in a match does. May be empty.
    std::string Description4() const;
    std::string Rarity() const;
    std::string RarityIconString() const;

    // ------------------------------------------------ what the player has of the card
    // Before the collection is loaded, these return defaults and change nothing.
    bool IsLocked() const;
    void SetIsLocked(bool locked) const;
    int CardCount() const; ///< The copies collected for the next upgrade.
    void SetCardCount(int count) const;
    bool IsNew() const; ///< Whether the player has unlocked the card, but hasn't looked at it yet.
    void SetIsNew(bool isNew) const;
    bool IsSelected() const;                ///< Whether the card is in the selected deck.
    std::array<int, 4> RosterSlots() const; ///< The card's position in each deck, or -1.
    void SetRosterSlot(int deck, int slot) const;

    // ------------------------------------------------ levels
    int Level() const;              ///< Starts at 0.
    void SetLevel(int level) const; ///< Never lowers the level.
    bool HasLevels() const;
    int TopLevel() const;
    bool IsMaxLevel() const { return Level() == TopLevel(); }
    int DisplayLevel() const;
    /// Returns a level as players see it. Rarer cards start at a higher number.
    int DisplayLevelAt(int level) const;
    int CurrentOverall() const;

    // ------------------------------------------------ the next upgrade
    int GetUpgradeCardCost() const { return GetUpgradeCardCost(Level()); }
    int GetUpgradeCardCost(int level) const; ///< 0 at the top level.
    int GetUpgradeCurrencyCost() const { return GetUpgradeCurrencyCost(Level()); }
    int GetUpgradeCurrencyCost(int level) const;
    int GetExperienceGains() const { return GetExperienceGains(Level()); }
    int GetExperienceGains(int level) const;
    /// Returns whether the card can be upgraded, regardless of the coins.
    bool IsUpgradeable() const;
    /// Returns how many levels the card could gain with the player's copies, regardless of the coins.
    int GetPendingUpgrades() const;

    // ------------------------------------------------ where the card can be found
    bool NonDiscoverable() const;
    bool VipNonDiscoverable() const;
    /// Returns whether this player can't find the card. Some cards can only be found with the season's pass.
    bool IsNonDiscoverable(bool discoverVipCards = false) const;
    bool VIPExclusive() const { return NonDiscoverable() && !VipNonDiscoverable(); }
    /// Returns the card's arena, or 0 if only owners of the season's pass can find the card.
    int Arena() const { return VIPExclusive() ? 0 : arena; }

private:
    std::string Text(const char* part) const;
    PlayerInfoDynamic* Record() const;
};
