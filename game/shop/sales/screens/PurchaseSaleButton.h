#pragma once

#include "game/shop/sales/CurrentSale.h"
#include "game/shop/shelves/screens/PurchaseButton.h"

#include <optional>

/// Shows a sale on its banner: name, goods, value, stock, countdown and price. See the layout "shop/SaleButton".
class PurchaseSaleButton : public PurchaseButton {
public:
    /// Creates a button with the item's own layout or, if there is none, with `usualLayout`.
    static PurchaseSaleButton& Make(const CurrentSale& sale, engine::SceneObject& parent, const char* usualLayout);
    /// Returns the banner for the item's `saleGraphic`, or another picture of it with a suffix such as "_Icon". Returns
    /// an empty picture if there is none.
    static engine::Picture Graphic(const IAPItem& item, const char* suffix = "");

    /// `origin` is for reports. If it is "test_sale", the sale is never shown as claimed.
    void SetSale(const CurrentSale& shown, bool isInPopup, std::string origin);
    const CurrentSale& Sale() const { return sale.value(); }
    /// Shows whether this step of a group is locked, and whether it follows another step.
    void ShowPlaceInGroup(bool isLocked, bool followsAnother) const;

    /// If set, this is called instead of buying the sale. Popups use it.
    std::function<void()> onTap;
    void Buy() const;

    void SetInfo() override;
    void ShopItemClickEvent() override;
    void Describe(engine::Fields& f) override;

private:
    void SetPurchasesRemainingInfo(int purchases, int maximum) const;
    void SetGraphics() const;
    void InspectChestContents();
    void InspectMultiSale();

    std::optional<CurrentSale> sale;
    bool isPopupSale = false;
    std::string eventField;
};
