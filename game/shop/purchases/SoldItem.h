#pragma once

#include "game/cards/chests/ChestInfo.h"
#include "game/shop/purchases/IAPItem.h"

/// An item with everything that it contains at the moment of the purchase. The order includes it, so that the player
/// gets what they saw, even if other content is published before the order arrives.
struct SoldItem : IAPItem {
    SoldItem() = default;
    explicit SoldItem(const IAPItem& item);

    /// The item's chests, for the player's arena. If `chestId` is set, the first one also contains the other goods.
    std::vector<ChestInfo> chests;
    int plusTiers = 0;
    bool countsDouble = false;

    /// Returns whether this version of the game can give what the item contains. Otherwise it isn't offered, and an
    /// order for it waits in the store until the game has been updated.
    bool CanBeGiven() const;

    void Describe(engine::Fields& f);
};
