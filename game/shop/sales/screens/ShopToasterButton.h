#pragma once

#include "game/core/singletons/SceneSingleton.h"

struct CurrentSale;

/// The home page's shortcut to the newest or most important sale. It looks and acts like that sale's item in the
/// carousel.
class ShopToasterButton : public SceneSingleton<ShopToasterButton> {
public:
    /// Without a sale it hides.
    void SetSaleInfo(const CurrentSale* sale);
    void OnCreate() override;
};
