#pragma once

#include "game/cards/chests/ChestInfo.h"
#include "game/shop/purchases/IAPItem.h"

/// An item with all that it brings at this moment. The order of whoever pays takes it along: it is granted as he saw
/// it, whatever is published before.
struct SoldItem : IAPItem {
    SoldItem() = default;
    explicit SoldItem(const IAPItem& item);

    std::vector<ChestInfo> chests; ///< Of the player's arena. The item's other goods lie in its own chest.
    int plusTiers = 0;
    bool countsDouble = false;

    /// Whether this version of the game knows all of it. Nothing is offered, and no money taken, for anything else; an
    /// order for it waits in the store until a version does.
    bool CanBeGiven() const;

    void Describe(engine::Fields& f);
};
