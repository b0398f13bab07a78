#pragma once

#include "engine/drawing/Picture.h"
#include "game/shop/offers/CurrencyXcCatalog.h"
#include "game/shop/shelves/screens/ConfirmWindow.h"

/// Asks before gems are exchanged for coins or, for testers, before a store purchase. Layout "shop/CurrencyWindow".
class CurrencyWindow : public ConfirmWindow {
public:
    void Initialize(const CurrencyXcInfo& offered, const engine::Picture& picture, const LocText& name,
                    const std::string& payoutText);
    /// Offers a product of the store instead of an exchange.
    void Initialize(const std::string& product, const engine::Picture& picture, const LocText& name,
                    const std::string& payoutText);

private:
    void ShowGoods(const engine::Picture& picture, const std::string& payoutText) const;
    void Purchase() override;
    void OnShort() override;

    CurrencyXcInfo offer;
    std::string productId;
};
