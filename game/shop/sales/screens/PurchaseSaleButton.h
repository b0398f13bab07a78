#pragma once

#include "game/shop/sales/CurrentSale.h"
#include "game/shop/shelves/screens/PurchaseButton.h"

#include <optional>

/// One sale, on its banner: name, goods, value, stock, countdown and price. Layout "shop/SaleButton".
class PurchaseSaleButton : public PurchaseButton {
public:
    /// Of the item's own layout, if it names one.
    static PurchaseSaleButton& Make(const CurrentSale& sale, engine::SceneObject& parent, const char* usualLayout);
    /// A picture of the sale's number, such as its "_Icon". Empty when there is none.
    static engine::Picture Graphic(const IAPItem& item, const char* suffix = "");

    /// The origin is for the reports. A "test_sale" never shows as claimed.
    void SetSale(const CurrentSale& shown, bool isInPopup, std::string origin);
    const CurrentSale& Sale() const { return sale.value(); }
    /// For a step of a group.
    void ShowPlaceInGroup(bool isLocked, bool followsAnother) const;

    /// In a popup, the popup decides what a tap does.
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
