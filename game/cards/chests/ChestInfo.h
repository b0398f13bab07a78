#pragma once

#include "game/cards/chests/ChestType.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// The cards of one rarity in a chest.
struct ChestCards {
    int guaranteed = 0; ///< The number of copies to draw.
    int chunks = 0;     ///< The maximum number of different cards among these copies.
    int newCards = 0;   ///< Additional copies, if possible of cards that the player doesn't own yet.
    float extraCardChance = 0;
    int modifier = 0; ///< Added to `guaranteed`. `ChestRolls` resets it.

    int CurrentGuaranteed() const { return guaranteed + modifier > 0 ? guaranteed + modifier : 0; }
};

/// A chest in the catalog. To add something for a single opening, change a copy and open that.
struct ChestInfo {
    Chests::ChestType chestType{};
    std::string chestName;
    std::string cardPool;
    int arena = 0;
    int shopPrice = 0; ///< In gems.
    int goldMin = 0, goldMax = 0;
    int gemMin = 0, gemMax = 0;
    std::array<ChestCards, 4> cards; ///< By rarity, starting with common cards.
    /// The ids and copies of the cards that the chest guarantees.
    std::vector<int> specialCardGrantId, specialCardGrantQuantity;
    bool concealCardGrants = false;
    int eventTickets = 0;
    std::vector<int> emotes, avatars;
    int bonusGold = 0, bonusGems = 0; ///< `ChestRolls` resets them.
    std::vector<int> bonusEmotes, bonusAvatars;
    std::vector<int> allowedCards; ///< If not empty, the chest draws these cards instead of its pool's.

    std::string ChestName() const; ///< Returns the name in the player's language.
    // These return the chest's own cosmetics and the bonus ones, without duplicates.
    std::vector<int> CurrentEmotes() const;
    std::vector<int> CurrentAvatars() const;
    /// Returns the ids and copies of the cards that the chest guarantees.
    std::vector<std::pair<int, int>> SpecialGrants() const;

    void Describe(engine::Fields& f);
};

/// The chest that players get for co-op tickets.
struct GoalChestInfo {
    std::string chestName;
    int chestTarget = 0;   ///< The tickets that one chest costs.
    int chestCooldown = 0; ///< Hours until the next one can be opened.

    std::string ChestName() const;
    void Describe(engine::Fields& f);
};

/// How many copies a daily deal contains if it doesn't specify a number. No rule reads `epicMaxPayout` and the prices.
struct DailyDealInfo {
    int commonPayout = 0, rarePayout = 0, epicPayout = 0, epicMaxPayout = 0, legendaryPayout = 0;
    int newCardCommonPrice = 0, newCardRarePrice = 0, newCardEpicPrice = 0, newCardLegendaryPrice = 0;

    void Describe(engine::Fields& f);
};
