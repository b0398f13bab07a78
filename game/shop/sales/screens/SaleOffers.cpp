#include "game/shop/sales/screens/SaleOffers.h"

#include "game/core/Session.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/economy/SaleGracePeriod.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/screens/MultiSalePopup.h"
#include "game/shop/sales/screens/SalePopup.h"
#include "game/shop/support/SupportChestHelper.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/PopupManager.h"

namespace {

constexpr const char* shownToUser = "package_shown_to_user";

void ShowSaleOrGroup(const CurrentSale& sale) {
    if (sale.IsGroupedSale()) MultiSalePopup::Show(DailySale::FindGroupedSales(sale), true, shownToUser);
    else SalePopup::Show(sale, shownToUser);
}

/// Adds the sale to the shop before showing it, so that it is there however the popup is closed.
void PresentNewSale(const CurrentSale& sale) {
    Session::OfferedNewSale = true;
    if (sale.IsGroupedSale()) DailySale::Instance().AddNextSaleInGroup(sale);
    else DailySale::Instance().AddSale(sale);
    ShowSaleOrGroup(sale);
}

void AskForSalePopup(PopupType type, std::function<void()> show) {
    PopupManager::Show(type, {.show = [show = std::move(show)] {
                           if (Purchaser::IsInitialized()) show();
                       }});
}

/// Returns whether sales may be shown, which isn't the case after a defeat by an opponent.
bool IsGoodMoment() { return StartupCheck::MayShowWindows() && !SupportChestHelper::HasJustLost(); }

/// Requests the popup in the same frame as the other start-up checks, so that it can't cover their windows.
void GreetWithSales() {
    if (!Session::IsNewSession) return SaleOffers::CheckOfferSale();
    if (!IsGoodMoment()) return;
    const auto running = DailySale::Instance().GetMostRecentSale();
    if (running && SaleGracePeriod::MayShowExistingSale(true)) SaleOffers::ShowExistingSalePopup(*running);
}

const StartupCheck existingSalesCheck{StartupCheck::Step::ExistingSales, &GreetWithSales};

/// After the player's progress was replaced, sales with `popupNextSession` wait until the next session.
const engine::PermanentSubscription respectsReunions(SavedProgress::OnReplaced, [] { Session::OfferedNewSale = true; });

const engine::PermanentSubscription showingWantedSales(DailySale::OnCurrentSaleRequested,
                                                       &SaleOffers::OfferCurrentSale);

} // namespace

void SaleOffers::CheckOfferSale() {
    const CurrentSale* next = DailySale::Instance().NextOffer();
    if (next == nullptr || !IsGoodMoment()) return;
    AskForSalePopup(next->IsGroupedSale() ? PopupType::GroupSale : PopupType::SaleChest, [] {
        if (const auto sale = DailySale::Instance().OfferSale()) PresentNewSale(*sale);
    });
}

bool SaleOffers::HasCurrentSale() {
    const auto& sale = DailySale::Instance().GetCurrentSale();
    return Purchaser::IsInitialized() && sale && !sale->purchased && !sale->HasEnded();
}

void SaleOffers::OfferCurrentSale() {
    if (!HasCurrentSale() || !DailySale::Instance().GetCurrentSale()->HasRemainingPurchases()) return;
    AskForSalePopup(PopupType::SaleChest, [sale = *DailySale::Instance().GetCurrentSale()] { PresentNewSale(sale); });
}

void SaleOffers::ShowExistingSalePopup(const CurrentSale& sale) {
    AskForSalePopup(PopupType::ExistingSale, [sale] { ShowSaleOrGroup(sale); });
}

void SaleOffers::BuySale(const CurrentSale& shown, const std::string& origin) {
    const CurrentSale sale = DailySale::Instance().Latest(shown);
    if (sale.HasEnded()) ToasterManager::Toast("txtSaleIsOver");
    else if (!sale.HasRemainingPurchases() && origin != "test_sale") ToasterManager::Toast("txtMaximumPurchases");
    else Purchaser::BuyItem(sale.item, origin);
}
