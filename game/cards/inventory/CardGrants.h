#pragma once

#include "game/cards/inventory/InventoryTopic.h"
#include "game/goods/ChestOrigin.h"

#include <string>
#include <utility>
#include <vector>

/// Adds and removes the player's cards.
class CardGrants : InventoryTopic {
public:
    explicit CardGrants(Inventory& inventory) : InventoryTopic(inventory) {}

    /// Adds copies. The first copy of a locked card unlocks it.
    void AddCards(const PlayerInfoStatic& card, int copies);
    /// Sets the number of copies and the level directly, and unlocks the card if needed. Its level never decreases.
    void AddCards(const PlayerInfoStatic& card, int cardCount, int level);
    void RemoveCards(const PlayerInfoStatic& card, int copies);

    /// Returns the card that a reward's id stands for: the card with this number or, if the id is a rarity, a card that
    /// is drawn from the pool. Returns nullptr if the id is neither.
    const PlayerInfoStatic* ParseCardRewardID(const std::string& rewardId, const std::string& cardPool = {}) const;
    const PlayerInfoStatic* GetRandomAvailableCard(const std::string& rarity, const std::string& cardPool = {}) const;

    /// Returns all cards of a rarity that a player in this arena can get. If there are `inclusions`, returns only
    /// those, whatever their arena. If `unownedCardsOnly` is set or `ChurnManager` demands it, returns only cards that
    /// the player lacks, as long as there are any.
    std::vector<const PlayerInfoStatic*> GetPoolOfAvailableCards(const std::string& rarity, int arenaId,
                                                                 Chests::ChestOrigin origin = {},
                                                                 const std::vector<int>& exclusions = {},
                                                                 const std::vector<int>& inclusions = {},
                                                                 bool unownedCardsOnly = false) const;

    /// Returns the cards and their copies in the format of analytics events, padded to 16 pairs.
    static std::string GetEndStateCardString(const std::vector<std::pair<int /*id*/, int /*copies*/>>& cards);

    /// Adds copies, but leaves it to the caller to count the available upgrades afterwards.
    void Grant(const PlayerInfoStatic& card, int copies);

private:
    void Unlock(const PlayerInfoStatic& card);
};
