#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Thanks for a purchase, which is granted when the player closes this. If it goes with its scene, nothing is granted:
/// the order waits for the next menu.
class PurchaseSuccessOverlay : public engine::Component {
public:
    /// Only in the menu.
    static PurchaseSuccessOverlay* Show(std::function<void()> grant);
    void Describe(engine::Fields& f) override;

private:
    void HidePurchaseSuccessOverlay();

    std::function<void()> grantPurchasedItems;
};
