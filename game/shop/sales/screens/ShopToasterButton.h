#pragma once

#include "game/core/singletons/SceneSingleton.h"

struct CurrentSale;

/// The home page's shortcut to the newest or most important sale. Looks and acts like that sale's item in the carousel.
class ShopToasterButton : public SceneSingleton<ShopToasterButton> {
public:
    /// Hides the shortcut if `sale` is null.
    void SetSaleInfo(const CurrentSale* sale);
    void OnCreate() override;
};
