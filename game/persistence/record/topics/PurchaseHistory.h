#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <string>
#include <vector>

/// What the record needs to know of an item of the shop.
struct PurchasedItem {
    std::string productID;
    std::string uniqueID;             ///< Only of items that can be bought once.
    std::string saleCollection;       ///< Only of sales that take turns.
    int validCollectionSaleCount = 0; ///< How many sales the collection has.
};

/// What the player bought, and which sales were offered.
class PurchaseHistory : RecordTopic {
public:
    explicit PurchaseHistory(UserData& user) : RecordTopic(user) {}

    void AddPurchasedItem(const PurchasedItem& item);
    int GetPurchaseCount(const std::string& productId) const;
    int GetUniqueIdPurchaseCount(const std::string& uniqueId) const;
    const std::vector<std::string>& PurchasedIapItems() const; ///< One product id a purchase.

    bool IapItemHasBeenOffered(const PurchasedItem& item) const;
    /// A sale of a collection is offered again once all of them were.
    void AddOfferedIapItem(const PurchasedItem& item, bool onlyOnce);
    void ResetIapSaleCollection();
};
