/*
 * Opens a window with one button for each sale of a group and controls the order in which stacked
 * sales can be bought. `Show` fills `currentSaleButtons` in the order of the sales. A step is an
 * index into that list, and its requisite is the sale just before it. Each purchase updates the
 * locks, and a tap either buys the sale or names the one to buy first.
 */
#include "game/shop/sales/screens/MultiSalePopup.h"

#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/reports/ShopReports.h"
#include "game/shop/sales/screens/PurchaseSaleButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<MultiSalePopup> registeredMultiSalePopup;

void MultiSalePopup::Show(const std::vector<CurrentSale>& sales, bool stacked, const std::string& origin) {
    if (sales.empty()) return;
    engine::SceneObject& window = *StandardUIController::Instance()->OpenWindow("shop/MultiSalePopup");
    MultiSalePopup* popup = window.GetComponent<MultiSalePopup>();
    popup->isStacked = stacked;
    popup->SetSaleBanner(sales.front().item);
    Parts(window)["Frame/Stacked"].SetActive(stacked);
    for (const CurrentSale& sale : sales) {
        PurchaseSaleButton& button =
            PurchaseSaleButton::Make(sale, Parts(window)["Frame/List/Content"], "shop/SaleStep");
        button.SetSale(sale, true, origin);
        // The capture takes the size before the button is added, which is the button's own index:
        // 0 for the first. Adding the button first would shift every step by one.
        button.onTap = [popup, step = popup->currentSaleButtons.size()] { popup->OnMultiSaleClick(step); };
        popup->currentSaleButtons.emplace_back(&button);
        Report::SalePopupShown(sale.item.productID, origin);
    }
    // Needs the complete list of buttons. It runs again after each purchase, since that may unlock
    // the next step.
    popup->ShowLocks();
    Purchaser::onItemPurchased.Subscribe(popup, [popup](const Order&) { popup->ShowLocks(); });
}

void MultiSalePopup::SetSaleBanner(const IAPItem& first) const {
    const std::string& group = first.saleGroup;
    // The banner is left empty on purpose if the item wants the group's name instead. The ribbon
    // with the name appears then, and also when no picture was found.
    const engine::Picture banner =
        first.saleGroupNameAsBanner ? engine::Picture() : AssetManager::LoadSprite(BundleType::SaleBanners, group);
    if (!first.saleGroupNameAsBanner && banner.IsEmpty())
        engine::Log::Warning("Multi Sale Banner names dont match template MultiSaleBanner_X");
    const Parts parts(*object);
    parts.Picture("Frame/Banner", banner);
    parts["Frame/Ribbon"].SetActive(banner.IsEmpty());
    // The group serves as the key of a translated title if there is one, otherwise as the title
    // itself.
    parts.Text("Frame/Ribbon/Title", LocalizationManager::HasText(group) ? LocText(group) : LocText::Final(group));
}

bool MultiSalePopup::DidPurchaseRequisite(std::size_t step) const {
    // The first step has no requisite. Checking this first also keeps `step - 1` from wrapping
    // around to a huge index.
    return step == 0 || PurchaseRecords::HasPreviouslyPurchased(currentSaleButtons[step - 1]->Sale().item);
}

void MultiSalePopup::ShowLocks() const {
    for (std::size_t step = 0; step < currentSaleButtons.size(); ++step)
        currentSaleButtons[step]->ShowPlaceInGroup(!DidPurchaseRequisite(step), step > 0);
}

void MultiSalePopup::OnMultiSaleClick(std::size_t step) const {
    const CurrentSale& sale = currentSaleButtons[step]->Sale();
    // The message can't appear for step 0, whose requisite always counts as bought, so `step - 1`
    // is valid below. A sold-out sale skips the message and goes to `Buy`.
    if (sale.HasRemainingPurchases() && isStacked && !DidPurchaseRequisite(step))
        ToasterManager::Toast({"txtPurchasePreviousSale",
                               {currentSaleButtons[step - 1]->Sale().item.ProductName(), sale.item.ProductName()}});
    else currentSaleButtons[step]->Buy();
}
