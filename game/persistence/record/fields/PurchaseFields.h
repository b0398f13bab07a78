#pragma once

#include <string>
#include <vector>

/// What the player bought, and which sales were offered.
struct PurchaseFields {
    std::vector<std::string> purchasedIapItems, purchasedUniqueIapIds;
    std::vector<std::string> offeredIapItems, offeredIapCollectionItems;
    std::vector<std::string> grantedOrderIds; ///< The store repeats an order until its grant is confirmed.
};
