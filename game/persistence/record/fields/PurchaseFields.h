#pragma once

#include <string>
#include <vector>

/// What the player bought, and which sales were offered.
struct PurchaseFields {
    std::vector<std::string> purchasedIapItems, purchasedUniqueIapIds;
    std::vector<std::string> offeredIapItems, offeredIapCollectionItems;
};
