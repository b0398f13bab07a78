#pragma once

#include "engine/core/DateTime.h"
#include "game/shop/purchases/IAPItem.h"

/// A sale with its end. An active sale keeps the item as it was when the sale was offered.
struct CurrentSale {
    IAPItem item;
    int iapIndex = -1;
    bool purchased = false;
    std::int64_t endTimeTicks = 0;
    bool offerSale = false; ///< Whether `DailySale::OfferSale` can still choose this sale.
    int purchaseCount = 0;
    int remainingPurchases = 1;
    /// Whether the offer has its own stock, `remainingPurchases`. If not, the item's limit for all purchases applies.
    bool countRemainingPurchases = false;

    /// Creates a sale that is offered as a popup if the item says so. It has its own stock if the item can be bought
    /// several times in one offer.
    static CurrentSale Of(const IAPItem& item, std::int64_t endTimeTicks);
    /// Creates a sale without a popup and without its own stock.
    static CurrentSale Plain(const IAPItem& item, std::int64_t endTimeTicks);

    bool HasRemainingPurchases() const;
    int GetRemainingPurchases() const;
    /// Returns the number of purchases and the limit, which is below 0 if there is none.
    std::pair<int, int> PurchaseProgress() const;
    bool IsGroupedSale() const { return !item.saleGroup.empty(); }

    engine::DateTime End() const { return {endTimeTicks}; }
    std::int64_t GetRemainingTime() const; ///< In ticks.
    bool HasEnded() const { return GetRemainingTime() < 0; }
    /// Returns an empty text if the sale has ended.
    std::string GetRemainingTimeString() const;

    void Describe(engine::Fields& f);
};

/// The content of the sales' file.
struct SaleCatalog {
    std::vector<CurrentSale> activeSales; ///< Oldest first.
    void Describe(engine::Fields& f);
};
