#pragma once

#include "game/cards/chests/ChestType.h"
#include "game/economy/Price.h"
#include "game/goods/Goods.h"

#include <cstdint>

/// A slot of today's deals, as it is stored.
struct DailyPlayerDynamic {
    /// How often a gift can be claimed. Each claim except the first costs an ad.
    static constexpr int maxFreeClaims = 3;

    int id = 0;              ///< The card's id. In other deals, only reports use it.
    std::string playerClass; ///< Same values as `DailyDealData::Class`.
    bool purchased = false;
    /// Copies, coins or gems. If below 1, the class's default is used. For a locked slot, the arena that opens it.
    int payout = 0;
    int price = 0;
    bool isGems = false;
    bool generatedFromJson = false; ///< Whether `price` is used instead of the default for the class.
    int purchasedCount = 0;

    bool IsCard() const;
    bool IsGift() const { return playerClass == "Coins" || playerClass == "Gems"; }
    bool IsLocked() const { return playerClass == "Locked"; }
    /// Returns nothing if the slot isn't a chest.
    std::optional<Chests::ChestType> ChestType() const;
    /// Returns false for a chest that the catalog lacks, whose contents this version of the game doesn't know, or that
    /// promises a new card when the player has them all.
    bool CanBeSold() const;
    bool IsOfKnownClass() const { return IsCard() || IsGift() || IsLocked() || ChestType(); }

    /// Returns whether the slot can be bought, or claimed once more.
    bool IsOpen() const;
    /// Returns the price of the next purchase or claim. Not for locked slots.
    Price NextPrice() const;
    RewardLine Line() const;

    void UpdatePurchase();
    void Describe(engine::Fields& f);
};

/// The content of the deals' file.
struct DailyDealsDynamicCatalog {
    std::int64_t startTime = 0;
    std::vector<DailyPlayerDynamic> playerDynamic;
    void Describe(engine::Fields& f);
};
