// Chooses the daily sale: the published one, otherwise the stored one, otherwise one that is drawn for an hour.

#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/SoldItem.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/SaleRules.h"

namespace {

// The two prefs belong together: `SaveSale` writes both, and `LoadSale` needs both.
// `GetNewRandomSale` reads the id alone, even after that sale has ended.
constexpr const char *lastDailySaleKey = "lastDailySaleID", *lastDailySaleEndKey = "lastDailySaleEndTimeTicks";

// Returns nothing for a missing item, an end in the past, or contents that can't be given. A sale
// that ends at exactly this tick still counts as running.
std::optional<CurrentSale> RunningSale(const IAPItem* item, std::int64_t endTicks) {
    if (item == nullptr || endTicks < NbGameManager::GetUtcNowTicks() || !SoldItem(*item).CanBeGiven())
        return std::nullopt;
    return CurrentSale::Plain(*item, endTicks);
}

/// If several items have the published product id, uses the last one.
std::optional<CurrentSale> GetNewSaleFromRemoteConfig() {
    const IAPItem* named = nullptr;
    for (const IAPItem& item : IAPCatalog::Items())
        if (item.productID == NbGameManager::settings.dailySaleProductId) named = &item;
    return RunningSale(named, NbGameManager::settings.dailySaleEndTicks);
}

// Without a stored end, the end is 0, which is long past, so no sale results.
std::optional<CurrentSale> LoadSale() {
    return RunningSale(IAPCatalog::Find(NbPrefs::GetString(lastDailySaleKey)),
                       SaleRules::StoredTicks(lastDailySaleEndKey, 0));
}

/// Avoids drawing the same sale twice in a row.
std::optional<CurrentSale> GetNewRandomSale() {
    // A copy, so that the catalog itself keeps all its items.
    std::vector<IAPItem> candidates = IAPCatalog::Items();
    std::erase_if(candidates, std::not_fn(&SaleRules::MayBeDrawn));
    if (candidates.empty()) return std::nullopt;
    std::size_t drawn = NbRandom::Next(static_cast<int>(candidates.size()));
    // Moves on to the next candidate and wraps at the end: with 3 candidates, a repeated index 2
    // becomes 0. A single candidate is drawn again, because (0 + 1) % 1 is 0.
    if (candidates[drawn].productID == NbPrefs::GetString(lastDailySaleKey)) drawn = (drawn + 1) % candidates.size();
    return CurrentSale::Plain(candidates[drawn], NbGameManager::GetUtcNow().AddHours(1).ticks);
}

void SaveSale(const std::optional<CurrentSale>& sale) {
    NbPrefs::SetString(lastDailySaleKey, sale ? sale->item.productID : "");
    NbPrefs::SetString(lastDailySaleEndKey, sale ? std::to_string(sale->endTimeTicks) : "");
}

} // namespace

void DailySale::ChooseDailySale() {
    if (!enableDailySales) {
        // A sale that was set earlier, for example by `SetCurrentSaleFromProductID`, may run until
        // its end.
        if (currentSale && currentSale->HasEnded()) currentSale.reset();
        return;
    }
    currentSale = GetNewSaleFromRemoteConfig();
    if (!currentSale) currentSale = LoadSale();
    if (!currentSale) currentSale = GetNewRandomSale();
    // A published sale is stored too, so it runs on until its end even if the settings stop naming
    // it. If nothing was found, the prefs keep the last id, which still prevents a repetition.
    if (currentSale) SaveSale(currentSale);
}

// Skips the published and the stored sale, and ignores `enableDailySales`. If nothing can be
// drawn, the prefs are cleared.
void DailySale::ForceSaleUpdate() {
    currentSale = GetNewRandomSale();
    SaveSale(currentSale);
    OnSaleCatalogLoaded();
}

void DailySale::SetCurrentSaleFromProductID(const std::string& productId, bool showSale) {
    // There is no early exit, so the last suitable item with this id wins. If none is suitable,
    // the previous daily sale stays.
    for (const IAPItem& item : IAPCatalog::Items()) {
        if (!item.isSaleItem || item.productID != productId || !PurchaseRecords::HasRemainingPurchases(item)) continue;
        const int minutes = item.saleActiveMinutes > 0 ? item.saleActiveMinutes : 60;
        currentSale = CurrentSale::Of(item, NbGameManager::GetUtcNow().AddMinutes(minutes).ticks);
    }
    if (showSale) OnCurrentSaleRequested();
}
