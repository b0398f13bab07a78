#pragma once

#include <string>
#include <vector>

/// What the player bought, and which sales were offered.
struct PurchaseFields {
    std::vector<std::string> purchasedIapItems, purchasedUniqueIapIds;
    std::vector<std::string> offeredIapItems, offeredIapCollectionItems;
    /// Orders whose goods the player has. The store repeats an order until it is confirmed, and the goods must not be
    /// given again.
    std::vector<std::string> grantedOrderIds;
};
