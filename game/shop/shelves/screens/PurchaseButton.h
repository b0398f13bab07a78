#pragma once

#include "game/shop/purchases/IAPItem.h"
#include "game/shop/shelves/screens/ShopOffer.h"

#include <optional>

/// Sells one product of the store. It follows the store's connection and every purchase by itself.
class PurchaseButton : public ShopOffer {
public:
    std::string productId;
    int productIndex = 0; ///< Without a product id, it sells the item with this `standardUiPosition`.
    engine::Picture picture;
    std::string originalProductId; ///< Its price is shown struck through, as the former one.

    virtual void SetInfo();
    void ShopItemClickEvent() override;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override { SetInfo(); }

protected:
    /// What it shows and sells from now on. None when the catalog has no such product, or only a later version knows
    /// it.
    const IAPItem* TakeItem();
    /// It can't be tapped while the store hasn't told one.
    void ShowPrice() const;

private:
    std::optional<IAPItem> shown;
};
