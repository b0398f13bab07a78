#pragma once

#include "engine/core/DateTime.h"
#include "game/shop/purchases/IAPItem.h"

/// A sale with its end. It keeps the item as it was when it was offered.
struct CurrentSale {
    IAPItem item;
    int iapIndex = -1;
    bool purchased = false;
    std::int64_t endTimeTicks = 0;
    bool offerSale = false; ///< It may still come as a popup.
    int purchaseCount = 0;
    int remainingPurchases = 1;
    bool countRemainingPurchases = false; ///< Its stock is its own; otherwise all purchases of the item count.

    /// With the item's own stock, to be offered if the item says so.
    static CurrentSale Of(const IAPItem& item, std::int64_t endTimeTicks);
    /// A step of a group, or a daily sale: never offered by itself.
    static CurrentSale Plain(const IAPItem& item, std::int64_t endTimeTicks);

    bool HasRemainingPurchases() const;
    int GetRemainingPurchases() const;
    /// Purchases made, and the limit; below 0 there is none.
    std::pair<int, int> PurchaseProgress() const;
    bool IsGroupedSale() const { return !item.saleGroup.empty(); }

    engine::DateTime End() const { return {endTimeTicks}; }
    std::int64_t GetRemainingTime() const; ///< Ticks.
    bool HasEnded() const { return GetRemainingTime() < 0; }
    /// Empty once it has ended.
    std::string GetRemainingTimeString() const;

    void Describe(engine::Fields& f);
};

/// The file of sales.
struct SaleCatalog {
    std::vector<CurrentSale> activeSales; ///< The oldest first.
    void Describe(engine::Fields& f);
};
