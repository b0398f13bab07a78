#pragma once

#include "game/cards/chests/ChestType.h"
#include "game/economy/Price.h"
#include "game/goods/Goods.h"

#include <cstdint>

/// One slot of today's deals, as it is stored.
struct DailyPlayerDynamic {
    static constexpr int maxFreeClaims = 3; ///< Of a gift. Each but the first costs an ad.

    int id = 0;              ///< The card.
    std::string playerClass; ///< As `DailyDealData::Class`.
    bool purchased = false;
    int payout = 0; ///< Below 1: what is usual for its class.
    int price = 0;
    bool isGems = false;
    bool generatedFromJson = false; ///< The price is its own, not the usual one of its class.
    int purchasedCount = 0;

    bool IsCard() const;
    bool IsGift() const { return playerClass == "Coins" || playerClass == "Gems"; }
    bool IsLocked() const { return playerClass == "Locked"; }
    /// None unless it is a chest.
    std::optional<Chests::ChestType> ChestType() const;
    /// No chest, or one that the game knows.
    bool CanBeSold() const;
    bool IsOfKnownClass() const { return IsCard() || IsGift() || IsLocked() || ChestType(); }

    /// It can be bought or claimed, perhaps once more.
    bool IsOpen() const;
    /// Of an open deal.
    Price NextPrice() const;
    RewardLine Line() const;

    void UpdatePurchase();
    void Describe(engine::Fields& f);
};

/// The file of deals.
struct DailyDealsDynamicCatalog {
    std::int64_t startTime = 0;
    std::vector<DailyPlayerDynamic> playerDynamic;
    void Describe(engine::Fields& f);
};
