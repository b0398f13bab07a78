#pragma once

#include "game/cards/pools/CardPool.h"
#include "game/goods/ChestOrigin.h"

/// Finds card pools, and draws cards from them.
class CardPools {
public:
    /// Finds a pool by name, ignoring case. Returns the first pool if none has that name.
    static const CardPool* GetPool(const std::string& name);

    struct Draw {
        bool allowDuplicates = false;
        bool unownedOnly = false; ///< Draws only cards that the player doesn't own, as long as there are any.
        Chests::ChestOrigin origin = {};
        std::vector<int>* existingUsedCards = nullptr; ///< The ids of cards drawn so far. This draw adds its own.
    };
    /// Draws up to `count` cards. Returns fewer if there aren't enough.
    static std::vector<const PlayerInfoStatic*>
    GetCardsFromPoolByRarity(const CardPool* pool, const std::string& rarity, int count, const Draw& draw);
};
