#pragma once

#include "game/cards/chests/ChestType.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What a chest holds of one rarity.
struct ChestCards {
    int guaranteed = 0; ///< Copies.
    int chunks = 0;     ///< The most cards over which the copies are spread.
    int newCards = 0;   ///< Further copies, of cards that the player doesn't own yet.
    float extraCardChance = 0;
    int modifier = 0; ///< Changes the guaranteed copies of the next opening only.

    int CurrentGuaranteed() const { return guaranteed + modifier > 0 ? guaranteed + modifier : 0; }
};

/// A chest of the catalog. Who adds something for a single opening writes it into a copy, and opens that.
struct ChestInfo {
    Chests::ChestType chestType{};
    std::string chestName;
    std::string cardPool;
    int arena = 0;
    int shopPrice = 0; ///< Gems.
    int goldMin = 0, goldMax = 0;
    int gemMin = 0, gemMax = 0;
    std::array<ChestCards, 4> cards;                               ///< By rarity, common ones first.
    std::vector<int> specialCardGrantId, specialCardGrantQuantity; ///< Cards that the chest promises by name.
    bool concealCardGrants = false;
    int eventTickets = 0;
    std::vector<int> emotes, avatars;
    int bonusGold = 0, bonusGems = 0; ///< For the next opening only.
    std::vector<int> bonusEmotes, bonusAvatars;
    std::vector<int> allowedCards; ///< When there are any, no other card is drawn.

    std::string ChestName() const; ///< In the player's language.
    // Its own and the bonus, each once.
    std::vector<int> CurrentEmotes() const;
    std::vector<int> CurrentAvatars() const;
    /// Ids and copies of the cards that it promises by name.
    std::vector<std::pair<int, int>> SpecialGrants() const;

    void Describe(engine::Fields& f);
};

/// The chest that co-op tickets buy.
struct GoalChestInfo {
    std::string chestName;
    int chestTarget = 0;   ///< Tickets for one.
    int chestCooldown = 0; ///< Hours that it rests after an opening.

    std::string ChestName() const;
    void Describe(engine::Fields& f);
};

/// For the shop's daily deals: copies that one pays, and the prices of cards that the player lacks.
struct DailyDealInfo {
    int commonPayout = 0, rarePayout = 0, epicPayout = 0, epicMaxPayout = 0, legendaryPayout = 0;
    int newCardCommonPrice = 0, newCardRarePrice = 0, newCardEpicPrice = 0, newCardLegendaryPrice = 0;

    void Describe(engine::Fields& f);
};
