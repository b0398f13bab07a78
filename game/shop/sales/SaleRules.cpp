/*
 * Decides whether, when and for how long a sale may be offered. `ReasonNotToOffer` applies the
 * rules for popup sales in turn, and `MayBeDrawn` applies a smaller set for the daily sale. The
 * waiting time lives in prefs: `NoteOffer` writes the time of an offer, and `IsCooldownOver`
 * compares it with the clock. Each collection has its own time and its own count of offers, while
 * all other sales share one time.
 */
#include "game/shop/sales/SaleRules.h"

#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/purchases/SoldItem.h"

#include <charconv>

namespace {

std::string LastOfferKey(const IAPItem& item) {
    return item.InCollection() ? "lastOfferedSaleTicks_" + item.saleCollection : "lastOfferedSaleTicks";
}
std::string BunchKey(const IAPItem& item) { return "collectionSaleBunchVal_" + item.saleCollection; }

/// Returns whether enough hours have passed since the last offer. If no offer is recorded, the wait is over for sales
/// in a collection, but not for others.
bool HasWaitPassed(const IAPItem& item) {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    std::int64_t last = SaleRules::StoredTicks(LastOfferKey(item), item.InCollection() ? 0 : now);
    if (Calendar::CorrectIfAhead(last)) NbPrefs::SetString(LastOfferKey(item), std::to_string(last));
    // Counts whole hours: after 90 minutes, the division gives 1, so a wait of 2 hours isn't over.
    // If no time is stored, `last` is 0 for a collection, which is long ago, and `now` for others,
    // which gives 0 hours.
    return item.popupAfterHours <= 0 || (now - last) / engine::Clock::ticksPerHour >= item.popupAfterHours;
}

// A value below 1 means that the item is for every variant.
bool MatchesTestVariant(const IAPItem& item) {
    return item.abtest < 1 || item.abtest == NbGameManager::settings.iapStarterTest;
}

} // namespace

std::int64_t SaleRules::StoredTicks(const std::string& key, std::int64_t otherwise) {
    const std::string text = NbPrefs::GetString(key);
    // `from_chars` leaves its target untouched if the text has no leading number or the number
    // doesn't fit, so `otherwise` then keeps the caller's value.
    std::from_chars(text.data(), text.data() + text.size(), otherwise);
    return otherwise;
}

std::string SaleRules::ReasonNotToOffer(const IAPItem& item) {
    using fmt::format;
    const int arena = UserData::Instance()->Arena(), trophies = UserData::Instance()->TotalTrophies();
    const int position = item.standardUiPosition;
    const bool isAvailable = Purchaser::IsProductAvailableToPurchase(item.productID);
    // Without a stored end of the grace period, 0 is used, so no grace period applies.
    const std::int64_t now = NbGameManager::GetUtcNowTicks(), graceEnd = StoredTicks("popupSaleGracePeriodTicks", 0);

    if (!item.isSaleItem || !isAvailable)
        return format("Is sale item? {} or available? {}", item.isSaleItem, isAvailable);
    if (!SoldItem(item).CanBeGiven()) return "It contains something unknown";
    if (now < graceEnd && !item.ignoreGracePeriod)
        return format("Ignore grace period? false check ticks {} against grace end ticks {}", now, graceEnd);
    if (!PurchaseRecords::HasRemainingPurchases(item)) return "Has remaining purchases? false";
    // For an item at position 3, arena 2 is too early unless `showAllArenas` is set. Arena 3 is
    // fine, and arena 4 is too late only if `expireWithArena` is set.
    if (!item.showAllArenas && position < 0) return format("Show all arenas? false standardUI position {}", position);
    if (!item.showAllArenas && arena < position)
        return format("Show all arenas? false standardUI position {} vs arena {}", position, arena);
    if (item.expireWithArena && position < arena)
        return format("expire with arena? true standardUI position {} vs arena {} ", position, arena);
    if (trophies < item.reqTrophies) return format("Trophy count {} vs req trophies {}", trophies, item.reqTrophies);
    if (item.maxTrophies > 0 && trophies > item.maxTrophies)
        return format("Trophy count {} vs max trophies {}", trophies, item.maxTrophies);
    if (item.popupNextSession && Session::OfferedNewSale) return "Popup next session? true";
    if (!item.IsInSeason()) return "Not in timeframe";
    if (!MatchesTestVariant(item)) return format("AB variant {}", item.abtest);
    if (!IsCooldownOver(item)) return format("Popup after hours {}", item.popupAfterHours);
    return {};
}

bool SaleRules::IsCooldownOver(const IAPItem& item) {
    // With a `collectionBunch` of 3, offers can follow each other while the count is 1 or 2. At 3,
    // the collection has to wait.
    return HasWaitPassed(item) || (item.InCollection() && NbPrefs::GetInt(BunchKey(item)) < item.collectionBunch);
}

void SaleRules::NoteOffer(const IAPItem& item) {
    // The count must be updated before the new time is stored. Otherwise `HasWaitPassed` would
    // measure from this very offer, and the count wouldn't restart at 1 after a wait.
    if (item.InCollection())
        NbPrefs::SetInt(BunchKey(item), 1 + (HasWaitPassed(item) ? 0 : NbPrefs::GetInt(BunchKey(item))));
    NbPrefs::SetString(LastOfferKey(item), std::to_string(NbGameManager::GetUtcNowTicks()));
}

// Writes 0 instead of removing the pref, because a missing time is read as now and would make the
// next sale wait. The default item stands for all sales outside collections.
void SaleRules::ForgetLastOffer() { NbPrefs::SetString(LastOfferKey({}), "0"); }

// A duration takes precedence over a fixed end date. An item with neither runs for one hour.
std::int64_t SaleRules::EndOf(const IAPItem& item) {
    const engine::DateTime now = NbGameManager::GetUtcNow();
    if (item.saleActiveMinutes > 0) return now.AddMinutes(item.saleActiveMinutes).ticks;
    return item.endDateTicks > 0 ? item.endDateTicks : now.AddHours(1).ticks;
}

// Stricter than `ReasonNotToOffer` in two ways: a single earlier purchase excludes the item, and
// `showAllArenas` doesn't lift the limit on the position.
bool SaleRules::MayBeDrawn(const IAPItem& item) {
    return item.isSaleItem && SoldItem(item).CanBeGiven() && !PurchaseRecords::HasPreviouslyPurchased(item) &&
           item.standardUiPosition >= 0 && item.standardUiPosition <= UserData::Instance()->Arena() &&
           MatchesTestVariant(item);
}
