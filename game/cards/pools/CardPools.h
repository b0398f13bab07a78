#pragma once

#include "game/cards/pools/CardPool.h"
#include "game/goods/ChestOrigin.h"

/// The pools from which chests, rewards, deals and exchanges draw cards.
class CardPools {
public:
    /// By name, without regard to case. The first pool when there is none of that name.
    static const CardPool* GetPool(const std::string& name);

    struct Draw {
        bool allowDuplicates = false;
        bool unownedOnly = false; ///< Only cards that the player lacks, as long as there are any.
        Chests::ChestOrigin origin = {};
        std::vector<int>* existingUsedCards = nullptr; ///< Ids that must not be drawn again; grows with each draw.
    };
    /// Draws up to this many cards; fewer when there are no more.
    static std::vector<const PlayerInfoStatic*>
    GetCardsFromPoolByRarity(const CardPool* pool, const std::string& rarity, int count, const Draw& draw);
};
