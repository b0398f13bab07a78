#pragma once

#include "engine/scene/Component.h"

#include <functional>

/// Thanks the player for a purchase, which is granted when they tap OK or press the back key. If the window is
/// destroyed with its scene, nothing is granted yet: the order waits until the menu opens again.
class PurchaseSuccessOverlay : public engine::Component {
public:
    /// Call this only in the menu.
    static PurchaseSuccessOverlay* Show(std::function<void()> grant);
    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void HidePurchaseSuccessOverlay();

    std::function<void()> grantPurchasedItems;
};
