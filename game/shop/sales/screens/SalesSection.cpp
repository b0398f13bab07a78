/*
 * Keeps the sales on screen in line with `DailySale`. Store start-up and a new day make it choose
 * the daily sale again, and a loaded catalog redraws the shop's buttons, the shortcut and the
 * carousel. A check each second handles sales that run out. Returning to the main menu checks
 * whether a new sale should be offered.
 */
#include "game/shop/sales/screens/SalesSection.h"

#include "game/core/time/Calendar.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/screens/OfferCarousel.h"
#include "game/shop/sales/screens/PurchaseSaleButton.h"
#include "game/shop/sales/screens/SaleOffers.h"
#include "game/shop/sales/screens/ShopToasterButton.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<SalesSection> registeredSalesSection;

void SalesSection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("dailySaleContainer", dailySaleContainer);
}

void SalesSection::OnStart() {
    if (!UserData::Available() || !StandardUIController::Available()) return;
    DailySale::OnSaleCatalogLoaded.Subscribe(this, &SalesSection::VisualizeAvailableSales);
    Purchaser::onPurchaserInitialized.Subscribe(this, [] { DailySale::Instance().SetSale(); });
    Calendar::onNewDay.Subscribe(this, [] { DailySale::Instance().SetSale(); });
    Calendar::onSecond.Subscribe(this, &SalesSection::WatchEnds);
    StandardUIController::Instance()->OnPageChanged.Subscribe(this, [](StandardMenuPage page) {
        if (page == StandardMenuPage::MainMenu) SaleOffers::CheckOfferSale();
    });
    // Comes after the subscriptions, so that an event raised while waking up isn't missed.
    DailySale::Instance().Wake();
}

void SalesSection::WatchEnds() {
    // If the daily sale ends while the shop is hidden, only the buttons are redrawn, without a new
    // choice.
    const auto& daily = DailySale::Instance().GetCurrentSale();
    // Choose the next daily sale while the player is looking at the shop.
    if (daily && daily->HasEnded() && ShopController::IsShown()) DailySale::Instance().SetSale();
    else if (std::ranges::any_of(shown, &CurrentSale::HasEnded)) VisualizeAvailableSales();
}

void SalesSection::InstantiateSale(const CurrentSale& sale) const {
    // `VisualizeAvailableSales` hides the container when clearing it, so it stays hidden unless at
    // least one sale is added.
    dailySaleContainer->SetActive(true);
    PurchaseSaleButton::Make(sale, *dailySaleContainer, "shop/SaleButton").SetSale(sale, false, {});
}

void SalesSection::VisualizeAvailableSales() {
    const DailySale& sales = DailySale::Instance();
    shown = sales.GetOfferedSales();
    // `shown` keeps sold-out sales, which the shop displays as claimed. `open` holds only those
    // that can still be bought, for the shortcut and the carousel. The daily sale joins `shown`
    // after this copy, so it gets a shop button but isn't featured unless it is already active.
    std::vector<CurrentSale> open = shown;
    std::erase_if(open, std::not_fn(&CurrentSale::HasRemainingPurchases));
    if (const auto& daily = sales.GetCurrentSale(); daily && !daily->HasEnded() && !sales.SaleAlreadyActive(*daily))
        shown.push_back(*daily);

    while (!dailySaleContainer->Children().empty()) engine::Destroy(dailySaleContainer->Child(0));
    dailySaleContainer->SetActive(false);
    for (const CurrentSale& sale : shown) InstantiateSale(sale);

    // Feature the sale that was just offered, or else the most important one. Of several, take the latest.
    const CurrentSale* featured = nullptr;
    // With priorities 5, 7 and 7, the third sale wins because of `>=`. A negative priority never
    // wins here, but such a sale can still be featured as the newest.
    for (const CurrentSale& sale : open)
        if (sale.item.priority >= (featured != nullptr ? featured->item.priority : 0)) featured = &sale;
    for (const CurrentSale& sale : open)
        if (sale.item.productID == sales.NewestProduct()) featured = &sale;
    // `featured` points into the local `open`, so receivers must copy the sale if they keep it.
    if (ShopToasterButton::Available()) ShopToasterButton::Instance()->SetSaleInfo(featured);
    if (OfferCarousel::Available()) OfferCarousel::Instance()->DisplaySaleOffers(open, featured);
}
