#pragma once

#include "game/cards/inventory/InventoryTopic.h"

#include <vector>

/// Questions about the collection. They change nothing; cards come in the order of the catalog.
class CollectionQueries : InventoryTopic {
public:
    using Cards = std::vector<const PlayerInfoStatic*>;

    explicit CollectionQueries(Inventory& inventory) : InventoryTopic(inventory) {}

    bool IsPlayerUnlocked(int id) const;
    int GetPlayerCopies(int id) const;
    int GetPlayerLevel(int id) const;
    bool IsPlayerUpgradeable(int id) const;

    /// What the collection page shows: all cards that the player owns or that some player can still find.
    Cards GetValidPlayersForInventory() const;
    /// The cards an event allows, by id or because the player owns them.
    Cards GetValidPlayersForEvent(bool useDefaultInventory, const std::vector<int>& validPlayers) const;
    /// What can first be found in an arena, by rarity.
    Cards GetPlayersUnlockedAtArena(int arena) const;
    Cards GetPoolOfCards(int arena) const; ///< Without the starters.
    /// Up to an arena, those that can be found or those that can't.
    Cards GetAllPoolOfCards(int arena, bool nonDiscoverable) const;

    struct Progress {
        int owned = 0, collectible = 0;
    };
    Progress GetCollectionProgress() const;

private:
    template <class Test> Cards Where(Test test) const;
};
