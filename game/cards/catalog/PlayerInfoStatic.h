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

/// One number of a card: its value at each card level, and what merging and in-match upgrades do to it.
struct CardStat {
    std::vector<float> levels;
    std::vector<float> merge; ///< By merge level. It begins with 1 when it holds factors, and with 0 when it adds.
    std::vector<float> perk;  ///< By upgrade level; it adds.

    enum class Merging { Multiplies, Divides }; ///< What factors do: damage grows, times shrink.
    /// Levels past the end of a list mean its last entry.
    float At(int level, int mergeLevel = 0, int perkLevel = 0, Merging merging = Merging::Divides) const;
};

/// A card: a tower that players collect. The record comes from the catalog and never changes; it is also the handle by
/// which everybody asks what the player has of the card. Cards keep their address for the whole run.
class PlayerInfoStatic {
public:
    int id = 0; ///< The position in the catalog.
    std::string name;
    std::string type; ///< The row of a deck that takes the card.
    std::string baseColor, highlightColor;
    int arena = 0; ///< Where the card can first be found.
    std::string rarity;
    bool starter = false; ///< Every player owns it from the beginning.

    InventoryItemUpgrade ownUpgrades; ///< They count only when the upgrade table has no row for its rarity.
    static constexpr int statCount = 14;
    /// 0 is the overall rating, 6 the damage, 9 the seconds between attacks, 10 and 11 what is special about the card.
    std::array<CardStat, statCount> stats;
    CardRole category1{};
    CardAim category2{};
    StatUnit category3{}, category4{};      ///< Of the two special stats.
    std::string description1, description2; ///< Titles of the two special stats.
    std::string description3;               ///< What the card does.
    bool allowCompare = false;              ///< Its window sets it beside a card of the deck.

    bool nonDiscoverable = false, vipNonDiscoverable = false; ///< Not to be found in chests.
    int discoverableSeason = 0, vipDiscoverableSeason = 0;    ///< From this season on it is.
    bool shopRareDiscovery = false;                           ///< Chests may draw another card in its place.

    /// A deck needs some of these: the others only help, and alone they lose.
    bool Fights() const { return category1 == CardRole::Attack || category1 == CardRole::AOE; }
    void Describe(engine::Fields& f);

    // ------------------------------------------------ in the player's language
    std::string Name() const;
    std::string Description1() const;
    std::string Description2() const;
    std::string Description3() const;
    std::string Description4() const; ///< What an upgrade in a match does. May be empty.
    std::string Rarity() const;
    std::string RarityIconString() const;

    // ------------------------------------------------ what the player has of it; nothing before the collection is
    // loaded
    bool IsLocked() const;
    void SetIsLocked(bool locked) const;
    int CardCount() const; ///< Copies for the next upgrade.
    void SetCardCount(int count) const;
    bool IsNew() const; ///< Unlocked, and not looked at yet.
    void SetIsNew(bool isNew) const;
    bool IsSelected() const;                ///< In the selected deck.
    std::array<int, 4> RosterSlots() const; ///< The place in each deck, or -1.
    void SetRosterSlot(int deck, int slot) const;

    // ------------------------------------------------ levels
    int Level() const;              ///< From 0.
    void SetLevel(int level) const; ///< Cards never lose a level.
    bool HasLevels() const;
    int TopLevel() const;
    bool IsMaxLevel() const { return Level() == TopLevel(); }
    int DisplayLevel() const;
    /// A level as players see it: rare cards start higher, so that the top level is the same number for all.
    int DisplayLevelAt(int level) const;
    int CurrentOverall() const;

    // ------------------------------------------------ the next upgrade
    int GetUpgradeCardCost() const { return GetUpgradeCardCost(Level()); }
    int GetUpgradeCardCost(int level) const; ///< 0 at the top.
    int GetUpgradeCurrencyCost() const { return GetUpgradeCurrencyCost(Level()); }
    int GetUpgradeCurrencyCost(int level) const;
    int GetExperienceGains() const { return GetExperienceGains(Level()); }
    int GetExperienceGains(int level) const;
    /// The player has the copies. Coins are another question.
    bool IsUpgradeable() const;
    /// How many levels the copies pay for, one after the other.
    int GetPendingUpgrades() const;

    // ------------------------------------------------ where it can be found
    bool NonDiscoverable() const;
    bool VipNonDiscoverable() const;
    /// For this player. Some cards can only be found with the season's pass.
    bool IsNonDiscoverable(bool discoverVipCards = false) const;
    bool VIPExclusive() const { return NonDiscoverable() && !VipNonDiscoverable(); }
    int Arena() const { return VIPExclusive() ? 0 : arena; }

private:
    std::string Text(const char* part) const;
    PlayerInfoDynamic* Record() const;
};
