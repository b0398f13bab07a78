/*
 * Registers switches and commands with which testers try out the store, the shop page and sales.
 * Each constant registers itself when it is constructed, so the constants are never used by name.
 * Options read and write a value, while actions run a function. Their details say what must be
 * available first. The sale commands share one selected product, from which they build a sale that
 * begins at once.
 */
#include "game/ads/GameAdManager.h"
#include "game/analytics/SmallSenders.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/progression/chests/FreeChests.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/offers/DailyEmotes.h"
#include "game/shop/offers/VipSectionHelper.h"
#include "game/shop/offers/screens/CurrencyWindow.h"
#include "game/shop/promo/PromoInfo.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseQueue.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/reports/PlayerEvent.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/SaleRules.h"
#include "game/shop/sales/screens/MultiSalePopup.h"
#include "game/shop/sales/screens/SalePopup.h"
#include "game/shop/sales/screens/SalesSection.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/shell/StandardUIController.h"

using testers::Action;
using testers::Option;

namespace {

bool HasCustomer() { return UserData::Available(); }
// Actions with this condition use the shop's and the menu's instances without checking them again.
bool HasShopPage() { return SalesSection::Available() && StandardUIController::MainMenuActive(); }
DailySale& Sales() { return DailySale::Instance(); }
// `seenInMenu` also sets `closes`, for actions that open something on the page or start a
// purchase.
constexpr testers::Details inMenu{.needs = &HasShopPage}, seenInMenu{.needs = &HasShopPage, .closes = true};

// ---------------------------------------------------------------- the store

void SetPayer(bool isPayer) {
    // Switching this on only sets a spent amount of 1. Switching it off also deletes the purchase
    // history.
    if (isPayer) return NbPrefs::SetFloat("spentAmount", 1);
    NbPrefs::DeleteKey("spentAmount");
    NbPrefs::DeleteKey("purchaseHistory");
}

void SetVip(bool isVip) {
    FreeChests::isVip = isVip;
    NbGameManager::showAds = false;
    if (isVip && GameAdManager::Available()) GameAdManager::Instance()->DestroyBanner();
}

void ShowVipSection(bool withOffer) {
    // Clears what an earlier run saved, so that the offer without saved data really starts without
    // it.
    VipSectionHelper::Reset();
    if (withOffer) {
        NbPrefs::SetString(VipSectionHelper::productKey, "battle.pass");
        // The offer ends 77.5 hours from now, which is 3 days and 5.5 hours.
        NbPrefs::SetString(VipSectionHelper::endTimeKey, NbGameManager::GetUtcNow().AddHours(77.5).ToText());
    }
    NbGameManager::vipEnabled = true;
    engine::SceneObject& section = *ShopController::Instance()->object->FindDeep("VipSection");
    // Switching it off and on activates the section anew, even if it was already active, after the
    // values above are in place.
    section.SetActive(false);
    section.SetActive(true);
    ShopController::Open(ShopSectionType::Vip);
}

void LogStore() {
    engine::Log::Info("Ready for purchases: {}. Has a VIP product: {}. Spent: ${}", Purchaser::ReadyForPurchase(),
                      Purchaser::IsHavingVipProduct(), PurchaseRecords::GetSpentAmount());
    // Prints the purchase count next to the answer from the old history, so that products on which
    // the two disagree stand out.
    for (const IAPItem& item : Purchaser::GetAllNonConsumableProducts())
        engine::Log::Info("{} lasts. Bought: {}, by the old history: {}", item.ToString(),
                          PurchaseRecords::GetPurchaseCount(item),
                          PurchaseRecords::HasPreviouslyPurchased(item.productID));
}

// Saved in the prefs, so the choice is still there after a restart, when the purchaser initializes
// again.
const Option forceFailPurchaserInit{"IAP", "ForceFailPurchaserInit",
                                    [] { return NbPrefs::GetBool("ForceFailPurchaserInit"); },
                                    [](bool fails) { NbPrefs::SetBool("ForceFailPurchaserInit", fails); }};
const Option isPayer{"IAP", "IsPayer", &PurchaseRecords::IsPayer, &SetPayer};
const Option isVip{"IAP", "IsVip", [] { return FreeChests::isVip; }, &SetVip};
// Binds directly to the store's field. `Instance()` runs while static objects are being
// constructed, so the store must not depend on statics of other source files that may not exist
// yet.
const Option storeAnswer{"IAP", "NextStoreAnswer", &services::Store::Instance().nextAnswer};
const Action buyConsumable{"IAP", "BuyConsumable", &Purchaser::BuyConsumable, seenInMenu};
const Action buyNonConsumable{"IAP", "BuyNonConsumable", &Purchaser::BuyNonConsumable, seenInMenu};
const Action buySubscription{"IAP", "BuySubscription", &Purchaser::BuySubscription, seenInMenu};
const Action buyFirstProduct{"IAP", "BuyFirstProduct", [] { Purchaser::BuyProduct(0); }, seenInMenu};
const Action buyVipMode{"IAP", "BuyVipMode", &ShopController::BuyVipModePurchse, seenInMenu};
const Action logStore{"IAP", "LogStore", &LogStore, {.needs = &HasCustomer}};
// This and `PopLives` work as a pair: one fills the queue, and the other takes the lives out and
// logs them.
const Action queueLives{"IAP", "QueueLives", [] { PurchaseQueue::QueueLives(3); }};
const Action popLives{"IAP", "PopLives",
                      [] { engine::Log::Info("Lives from the queue: {}", PurchaseQueue::PopLives()); }};
const Action vipOffer{"IAP", "ShowVipOffer", [] { ShowVipSection(false); }, seenInMenu};
const Action savedVipOffer{"IAP", "ShowSavedVipOffer", [] { ShowVipSection(true); }, seenInMenu};

// ---------------------------------------------------------------- the page

ShopSectionType shownSection{};

void ResetOfferedSales() {
    // Both lists are cleared, so that no sale counts as already offered or bought in these
    // records. The change is then saved with the user data.
    PurchaseFields& purchases = UserData::Instance()->userDataInfo.purchases;
    purchases.offeredIapItems.clear();
    purchases.purchasedIapItems.clear();
    UserData::Instance()->SaveUserData(true);
}

void ShowStoreCurrencyWindow() {
    // Takes whichever item is first in the catalog, and `at` throws if the catalog is empty. The
    // picture is the same for any item.
    const IAPItem& pack = IAPCatalog::Items().at(0);
    if (auto* window = ConfirmWindow::Open<CurrencyWindow>("shop/CurrencyWindow"))
        window->Initialize(pack.productID, engine::Picture("Icons/Shop/gems_0"), LocText::Final(pack.ProductName()),
                           fmt::format("<sprite=0> {}", pack.premiumCurrency));
}

/// Saves the shop's data, and loads it again from the same JSON.
void WriteAndReadShopJson() {
    // All three texts are taken before anything is loaded, so that loading one part can't affect
    // what is saved for another. Loading uses these strings and not the files, so this tests the
    // JSON and not the reading of files. The saved files are overwritten.
    const std::string sales = Sales().GetSaleCatalogAsJson(), emotes = DailyEmotes::GetDailyEmotesAsJson(),
                      deals = DailyDeals::GetDailyDealsAsJson();
    engine::Log::Info("Sales: {}\nEmotes: {}\nDeals: {}", sales, emotes, deals);
    FileSave::Save(FileType::Sales, sales);
    Sales().LoadSalesFromJson(sales);
    FileSave::Save(FileType::EmoteDeals, emotes);
    DailyEmotes::LoadDailyEmotesFromJson(emotes);
    FileSave::Save(FileType::Deals, deals);
    DailyDeals::LoadDailyDealsFromJson(deals);
}

void ComparePromoRecords() {
    // Both records hold the same two cards in opposite order. Records that compare equal must also
    // have equal hashes, or hashed containers would treat them as different keys.
    const PromoInfo one{.cards_package = {{2, 5}, {1, 9}}}, other{.cards_package = {{1, 9}, {2, 5}}};
    engine::Log::Info("Promo records with their cards in another order are equal: {}, and so are their hashes: {}",
                      one == other, one.Hash() == other.Hash());
}

void LogOpenDeals() {
    for (const DailyPlayerDynamic& deal : DailyDeals::GetActiveDailyDeals())
        engine::Log::Info("Open deal: {} {}", deal.playerClass, deal.id);
}

void SendSmallReports() {
    PlayerEvent::AdRewarded("test");
    AnalyticsManager::ReportRateApp(5);
    AnalyticsManager::ReportRateType("test");
    TrackingUtil::OnGamesMenuOpen();
    engine::Log::Info("Attribution: {}", KochavaIncentTracking::Instance().GetInfo());
}

const Action resetDailyDeal{"Shop", "ResetDailyDeal", [] { Sales().ForceSaleUpdate(); }, inMenu};
// Needs only user data, because it changes records and doesn't touch the page.
const Action resetOfferedSales{"Shop", "ResetOfferedSales", &ResetOfferedSales, {.needs = &HasCustomer}};
const Action resetRefreshes{"Shop", "ResetDailyDealRefreshes", &DailyDeals::ResetDailyDealRefreshes, inMenu};
const Action openDeals{"Shop", "LogOpenDeals", &LogOpenDeals, inMenu};
const Action refreshShop{"Shop", "RefreshShop", [] { ShopController::Instance()->SetInfos(); }, inMenu};
// Shows the section last chosen here, not the one the player may have moved to since.
const Option shopSection{"Shop", "ShopSection", [] { return shownSection; },
                         [](ShopSectionType section) { ShopController::Open(shownSection = section); }, inMenu};
const Action refreshEmotes{"Shop", "RefreshDailyEmotes", &DailyEmotes::ForceRefresh, inMenu};
const Action oldShop{"Shop", "ShowDeprecatedShop",
                     [] { StandardUIController::Instance()->OpenWindow("shop/DeprecatedShop"); }, seenInMenu};
const Action storeCurrencyWindow{"Shop", "ShowStoreCurrencyWindow", &ShowStoreCurrencyWindow, seenInMenu};
const Action shopJson{"Shop", "WriteAndReadShopJson", &WriteAndReadShopJson, inMenu};
const Action promoRecords{"Shop", "ComparePromoRecords", &ComparePromoRecords};
const Action smallReports{"Shop", "SendSmallReports", &SendSmallReports, {.needs = &HasCustomer}};

// ---------------------------------------------------------------- sales

std::string testSaleProductId;

std::vector<std::string> SaleProductIds() {
    std::vector<std::string> ids{""};
    // Lists only sale items, because `WithTestSale` refuses all others.
    for (const IAPItem& item : IAPCatalog::Items())
        if (item.isSaleItem) ids.push_back(item.productID);
    return ids;
}

/// Returns the end of a test sale that begins now. Ignores the item's dates.
std::int64_t EndOfTestSale(const IAPItem& item) {
    constexpr int withoutALength = 60;
    // An item with 1440 active minutes ends a day from now. One with 0 gets 60 minutes, so that
    // the test sale hasn't ended before it is shown.
    return NbGameManager::GetUtcNow()
        .AddMinutes(item.saleActiveMinutes > 0 ? item.saleActiveMinutes : withoutALength)
        .ticks;
}

// Takes a plain function pointer, so the lambdas passed to it can't capture anything. The sale is
// built anew on each call and therefore starts with its full time.
void WithTestSale(void (*use)(const CurrentSale&)) {
    const IAPItem* item = IAPCatalog::Find(testSaleProductId);
    if (item != nullptr && item->isSaleItem) use(CurrentSale::Of(*item, EndOfTestSale(*item)));
    else engine::Log::Warning("No sale found with Product Id {}", testSaleProductId);
}

void TryOfferSale() {
    // Looks for candidates first, so that the offer reflects the current state. Unlike
    // `SaleOffers`, this only logs the result: it neither adds the sale to the shop nor opens a
    // popup.
    Sales().FindPopupSales();
    const auto sale = Sales().OfferSale();
    engine::Log::Info("The sale to offer: {}", sale ? sale->item.ToString() : "none");
}

const Option logPopupSales{"Sales", "LogPopupSales", &Sales().logPopupSales};
const Action tryOfferSale{"Sales", "TryOfferSale", &TryOfferSale, inMenu};
const Option testSale{"Test Sale",
                      "TestSaleProductId",
                      &testSaleProductId,
                      {.announced = "testSaleProductId", .choices = &SaleProductIds}};
// The origin "test_sale" keeps the button from appearing claimed and lets `SaleOffers::BuySale`
// skip the purchase limit, so the same sale can be tried repeatedly. A sale that has ended is
// still refused.
const Action showSalePopup{"Test Sale", "ShowSalePopup",
                           [] { WithTestSale([](const CurrentSale& sale) { SalePopup::Show(sale, "test_sale"); }); },
                           seenInMenu};
const Action showLooseGroup{"Test Sale", "ShowUnstackedGroup",
                            [] {
                                WithTestSale([](const CurrentSale& sale) {
                                    // A sale without a group has no steps to show, so nothing
                                    // opens.
                                    if (!sale.IsGroupedSale()) return;
                                    // Passes false where `SaleOffers` passes true, to show the
                                    // group popup's other arrangement.
                                    MultiSalePopup::Show(DailySale::FindGroupedSales(sale), false, "test_sale");
                                });
                            },
                            seenInMenu};
// Adds only a button, which disappears when `SalesSection` next redraws its sales. It has no
// "test_sale" origin, so the usual purchase limit applies and a sold-out sale appears claimed.
const Action addSaleToShop{
    "Test Sale", "AddSaleToShop",
    [] { WithTestSale([](const CurrentSale& sale) { SalesSection::Instance()->InstantiateSale(sale); }); }, inMenu};

} // namespace
