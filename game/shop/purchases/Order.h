#pragma once

#include "game/shop/purchases/SoldItem.h"
#include "services/store/Receipt.h"

/// A purchase whose receipt has been verified.
struct Order {
    SoldItem item;
    services::PurchaseRecord record;
    services::Receipt receipt;
    std::string origin;     ///< Where the player tapped, for reports.
    bool isDoubled = false; ///< Whether the gems count double. Set when the order is granted.
    bool isReported = false;
};
