#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <string>
#include <vector>

/// What the record needs to know about an item of the shop.
struct PurchasedItem {
    std::string productID;
    std::string uniqueID;             ///< If set, purchases are also counted by this id.
    std::string saleCollection;       ///< Only for sales that are offered in turn.
    int validCollectionSaleCount = 0; ///< How many sales of collections were valid when this one was drawn.
};

/// What the player bought, and which sales were offered.
class PurchaseHistory : RecordTopic {
public:
    explicit PurchaseHistory(UserData& user) : RecordTopic(user) {}

    void AddPurchasedItem(const PurchasedItem& item);
    int GetPurchaseCount(const std::string& productId) const;
    int GetUniqueIdPurchaseCount(const std::string& uniqueId) const;
    const std::vector<std::string>& PurchasedIapItems() const; ///< One product id per purchase.

    bool IapItemHasBeenOffered(const PurchasedItem& item) const;
    /// Notes that an item was offered. When the list for collections would contain all valid sales, it starts again
    /// with this item.
    void AddOfferedIapItem(const PurchasedItem& item, bool onlyOnce);
    void ResetIapSaleCollection();
};
