#pragma once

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

/// A chest of the catalog. Every opening of its kind uses this one record: who adds something for a single opening
/// writes it here just before.
struct ChestInfo {
    int chestType = 0;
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

    void Describe(engine::Fields& f);
};
