/*
 * Opens a window with one sale button and lets the player answer it once, by buying or by
 * cancelling. Both ways go through `Answer`, which closes the window and then runs the chosen
 * callback.
 */
#include "game/shop/sales/screens/SalePopup.h"

#include "game/shop/reports/ShopReports.h"
#include "game/shop/sales/screens/PurchaseSaleButton.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<SalePopup> registeredSalePopup;

void SalePopup::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Cancel", this, &SalePopup::Cancel);
}

void SalePopup::Show(const CurrentSale& sale, const std::string& origin, std::function<void()> onCancel) {
    engine::SceneObject& window = *StandardUIController::Instance()->OpenWindow("shop/SalePopup");
    SalePopup* popup = window.GetComponent<SalePopup>();
    popup->cancelCallback = std::move(onCancel);
    if (const auto feature = PurchaseSaleButton::Graphic(sale.item, "_Transparent"); !feature.IsEmpty())
        Parts(window).Picture("Frame/Top/Feature", feature);

    PurchaseSaleButton* button = &PurchaseSaleButton::Make(sale, Parts(window)["Frame/Sales"], "shop/SaleButton");
    button->SetSale(sale, true, origin);
    // Replaces the button's direct purchase, so that a tap also closes the popup and counts as the
    // answer.
    button->onTap = [popup, button] { popup->Answer([button] { button->Buy(); }); };
    Report::SalePopupShown(sale.item.productID, origin);
}

void SalePopup::Cancel() { Answer(cancelCallback); }

void SalePopup::Answer(const std::function<void()>& answer) {
    // Only the first answer counts. A second tap while the window is closing can't buy again or
    // cancel a purchase.
    if (std::exchange(hasAnswered, true)) return;
    GetComponent<NbWindow>()->CloseWindow();
    if (answer) answer();
}
