#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Thanks for a purchase. What was bought is granted when the player has seen it, or when the window goes for any other
/// reason: exactly once for each purchase.
class PurchaseSuccessOverlay : public engine::Component {
public:
    static void Show(std::function<void()> grant);
    void OnDisable() override;

private:
    std::function<void()> grantPurchasedItems;
};
