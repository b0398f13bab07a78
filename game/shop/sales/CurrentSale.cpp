/*
 * Describes one sale of a shop item and answers how often and how long it can still be bought. A
 * sale made by Of may count its own purchases; otherwise the numbers come from PurchaseRecords.
 * Times are UTC ticks.
 */
#include "game/shop/sales/CurrentSale.h"

#include "game/core/NbGameManager.h"
#include "game/core/texts/CountdownText.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"

CurrentSale CurrentSale::Of(const IAPItem& item, std::int64_t endTimeTicks) {
    CurrentSale sale = Plain(item, endTimeTicks);
    sale.offerSale = item.popupOffer;
    sale.remainingPurchases = item.maxPurchasesAtOnce;
    // With a limit of 1 or less, the sale keeps no count of its own and relies on PurchaseRecords.
    sale.countRemainingPurchases = item.maxPurchasesAtOnce > 1;
    return sale;
}

CurrentSale CurrentSale::Plain(const IAPItem& item, std::int64_t endTimeTicks) {
    return {.item = item, .iapIndex = IAPCatalog::IndexOf(item.productID), .endTimeTicks = endTimeTicks};
}

bool CurrentSale::HasRemainingPurchases() const {
    return countRemainingPurchases ? remainingPurchases > 0 : PurchaseRecords::HasRemainingPurchases(item);
}

int CurrentSale::GetRemainingPurchases() const {
    const auto [made, limit] = PurchaseProgress();
    return limit - made;
}

std::pair<int, int> CurrentSale::PurchaseProgress() const {
    if (!countRemainingPurchases) return PurchaseRecords::PurchaseProgress(item);
    // With a limit of 3 and 1 remaining, this is {2, 3}, from which GetRemainingPurchases gets 1
    // again.
    return {item.maxPurchasesAtOnce - remainingPurchases, item.maxPurchasesAtOnce};
}

// Negative once the end has passed.
std::int64_t CurrentSale::GetRemainingTime() const { return endTimeTicks - NbGameManager::GetUtcNowTicks(); }

std::string CurrentSale::GetRemainingTimeString() const {
    if (HasEnded()) return {};
    const double seconds = End().SecondsSince(NbGameManager::GetUtcNow());
    // From a full day on, the text is written with days. A shorter time becomes a countdown.
    if (GetRemainingTime() >= engine::Clock::ticksPerDay)
        return ToCustomString(seconds, {.showDaysAsHours = false, .minDays = 1});
    return WriteCountdown(seconds);
}

void CurrentSale::Describe(engine::Fields& f) {
    f("item", item)("iapIndex", iapIndex)("purchased", purchased)("endTimeTicks", endTimeTicks);
    f("offerSale", offerSale)("purchaseCount", purchaseCount)("remainingPurchases", remainingPurchases);
    f("countRemainingPurchases", countRemainingPurchases);
}

void SaleCatalog::Describe(engine::Fields& f) { f("activeSales", activeSales); }
