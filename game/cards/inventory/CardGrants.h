#pragma once

#include "game/cards/inventory/InventoryTopic.h"
#include "game/goods/ChestOrigin.h"

#include <string>
#include <utility>
#include <vector>

/// Every card that the player gets or gives away passes through here.
class CardGrants : InventoryTopic {
public:
    explicit CardGrants(Inventory& inventory) : InventoryTopic(inventory) {}

    /// Adds copies. The first copy of a locked card unlocks it.
    void AddCards(const PlayerInfoStatic& card, int copies);
    /// Sets copies and level outright.
    void AddCards(const PlayerInfoStatic& card, int cardCount, int level);
    void RemoveCards(const PlayerInfoStatic& card, int copies);

    /// The card of a reward: an id, or a rarity, which draws one from the pool. None when the text means no card.
    const PlayerInfoStatic* ParseCardRewardID(const std::string& rewardId, const std::string& cardPool = {}) const;
    const PlayerInfoStatic* GetRandomAvailableCard(const std::string& rarity, const std::string& cardPool = {}) const;

    /// All cards of a rarity that a player in this arena may get. With inclusions only those, from any arena.
    /// Owned cards are left out when asked to, unless there are no others.
    std::vector<const PlayerInfoStatic*> GetPoolOfAvailableCards(const std::string& rarity, int arenaId,
                                                                 Chests::ChestOrigin origin = {},
                                                                 const std::vector<int>& exclusions = {},
                                                                 const std::vector<int>& inclusions = {},
                                                                 bool unownedCardsOnly = false) const;

    /// Cards with their copies as analytics events carry them, padded to 16 pairs.
    static std::string GetEndStateCardString(const std::vector<std::pair<int /*id*/, int /*copies*/>>& cards);

    /// One of many cards that come together: whoever grants them counts the upgrades at the end.
    void Grant(const PlayerInfoStatic& card, int copies);

private:
    void Unlock(const PlayerInfoStatic& card);
};
