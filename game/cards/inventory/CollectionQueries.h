#pragma once

#include "game/cards/inventory/InventoryTopic.h"

#include <vector>

/// Queries about the collection, which change nothing. They return cards in catalog order unless they say otherwise.
class CollectionQueries : InventoryTopic {
public:
    using Cards = std::vector<const PlayerInfoStatic*>;

    explicit CollectionQueries(Inventory& inventory) : InventoryTopic(inventory) {}

    bool IsPlayerUnlocked(int id) const;
    int GetPlayerCopies(int id) const;
    int GetPlayerLevel(int id) const;
    bool IsPlayerUpgradeable(int id) const;

    /// Returns the cards of the collection page: all that the player owns or that can still be found.
    Cards GetValidPlayersForInventory() const;
    /// Returns the cards that an event allows, either by id or because the player owns them.
    Cards GetValidPlayersForEvent(bool useDefaultInventory, const std::vector<int>& validPlayers) const;
    /// Returns this arena's cards that owners of the season's pass can find, sorted by rarity.
    Cards GetPlayersUnlockedAtArena(int arena) const;
    Cards GetPoolOfCards(int arena) const; ///< Returns this arena's cards, except starter cards.
    /// Returns the cards of all arenas up to this one that the player can find or, if `nonDiscoverable`, can't find.
    Cards GetAllPoolOfCards(int arena, bool nonDiscoverable) const;

    struct Progress {
        int owned = 0, collectible = 0;
    };
    Progress GetCollectionProgress() const;

private:
    template <class Test> Cards Where(Test test) const;
};
