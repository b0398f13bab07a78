#pragma once

#include "game/shop/purchases/SoldItem.h"
#include "services/store/Receipt.h"

/// A purchase whose receipt was checked.
struct Order {
    SoldItem item;
    services::PurchaseRecord record;
    services::Receipt receipt;
    std::string origin;     ///< Where the player tapped, for the reports.
    bool isDoubled = false; ///< Known from the grant on.
    bool isReported = false;
};
