#pragma once

#include "services/store/Receipt.h"

#include <vector>

namespace services {

/// The practice store's own files: its orders, and the key that it signs them with.
class OrderBook {
public:
    struct Order {
        PurchaseRecord record;
        bool lasts = false; ///< It stays in the book after its confirmation, to be restored.
        bool isConfirmed = false;
        void Describe(engine::Fields& f);
    };

    // Each throws when the disk refuses, and then nothing has changed.
    static std::vector<Order> Read();
    static void Add(const Order& order);
    static void Confirm(const std::string& orderId);
    /// Made when it is first needed.
    static std::string PrivateKey();
};

} // namespace services
