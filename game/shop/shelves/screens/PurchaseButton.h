#pragma once

#include "game/shop/purchases/IAPItem.h"
#include "game/shop/shelves/screens/ShopOffer.h"

#include <optional>

/// Sells one product of the store. It updates itself when the store connects and after every purchase.
class PurchaseButton : public ShopOffer {
public:
    std::string productId;
    /// If `productId` is empty, the button sells the item with this `standardUiPosition`.
    int productIndex = 0;
    engine::Picture picture;
    std::string originalProductId; ///< The price of this product is shown crossed out, as the former price.

    virtual void SetInfo();
    void ShopItemClickEvent() override;

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override { SetInfo(); }

protected:
    /// Selects the item that the button shows and sells from now on. Returns nullptr if there is no such item, or if
    /// the game can't give its goods.
    const IAPItem* TakeItem();
    /// Shows the price. While the store hasn't sent one, the button can't be tapped.
    void ShowPrice() const;

private:
    std::optional<IAPItem> shown;
};
