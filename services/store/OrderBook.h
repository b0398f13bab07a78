#pragma once

#include "services/store/Receipt.h"

#include <vector>

namespace services {

/// The files of the practice store, in which no money moves: its orders, and the key that it signs them with.
class OrderBook {
public:
    struct Order {
        PurchaseRecord record;
        bool lasts = false; ///< If true, the order is kept after its confirmation, so that it can be restored.
        bool isConfirmed = false;
        void Describe(engine::Fields& f);
    };

    // If the disk fails, these throw and change nothing.
    static std::vector<Order> Read();
    static void Add(const Order& order);
    static void Confirm(const std::string& orderId);
    /// Returns the key, which is created when it is first needed.
    static std::string PrivateKey();
};

} // namespace services
