/*
 * Merges the products of two catalog files into one list for this platform and keeps the yearly
 * ones dated to their current edition. `Items` owns that list: it rebuilds it when either catalog
 * object is replaced, and moves the yearly dates on every call. `IndexOf`, `Find` and `OnSale` all
 * search through it, so each lookup also brings the dates up to date. The pointers they return
 * lead into this shared list and don't survive a rebuild.
 */
#include "game/shop/purchases/IAPCatalog.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/Catalog.h"

#include <chrono>

using engine::DateTime;

namespace {

// Adds checks that apply to the main file alone, so the shelves are audited with just one of the
// two catalogs. These methods hide the base ones, which aren't virtual, so they run only when
// called through this type.
struct MainIAPCatalog : IAPCatalog {
    void Check(CatalogCheck& check) const {
        check.That(!iapData.empty(), "there are no products");
        IAPCatalog::Check(check);
    }
    void Audit(CatalogCheck& check) const {
        IAPCatalog::Audit(check);
        AuditShelves(check);
    }
};

Catalog<MainIAPCatalog> mainProducts("data/IapData", &AssetManager::LoadIapData);
Catalog<IAPCatalog> additionalProducts("data/AdditionalIAPItems", &AssetManager::LoadIAPJsonData);

// Copies just the `IAPItem` part, then translates the type name. An unknown name is logged, and
// the item keeps the type it had, which is consumable by default.
IAPItem ItemOf(const IAPRawItem& raw) {
    IAPItem item = raw;
    if (raw.productTypeName == "NonConsumable") item.productType = PType::NonConsumable;
    else if (raw.productTypeName == "Subscription") item.productType = PType::Subscription;
    else if (raw.productTypeName != "Consumable")
        engine::Log::Error("Wrong product Type found in the iap data = {}", raw.productTypeName);
    return item;
}

// A date of 0 means "no date" and stays 0. February 29, 2024 moved by one year becomes February
// 28, 2025, since that day doesn't exist there. Fractions of a second are lost.
std::int64_t MovedByYears(std::int64_t ticks, int years) {
    if (ticks == 0) return 0;
    const DateTime date{ticks};
    const int year = date.Year() + years;
    const bool lacksLeapDay = date.Month() == 2 && date.Day() == 29 && !std::chrono::year(year).is_leap();
    return DateTime::Of(year, date.Month(), lacksLeapDay ? 28 : date.Day(), date.Hour(), date.Minute(), date.Second())
        .ticks;
}

/// Moves a yearly item to this year. An item that runs over New Year stays in last year's edition until it ends.
void MoveToEdition(IAPItem& item, const IAPRawItem& first, DateTime now) {
    // Take an item from December 20, 2022 to January 5, 2023. On January 3, 2025 last year's
    // edition still ends on January 5, so the year is 2024 and the id ends in "_2024". From
    // January 6 the year is 2025, and the next start is December 20, 2025.
    const int firstYear = first.startDateTicks != 0 ? DateTime{first.startDateTicks}.Year() : now.Year();
    const bool lastStillRuns = MovedByYears(first.endDateTicks, now.Year() - 1 - firstYear) >= now.ticks;
    const int year = now.Year() - (lastStillRuns ? 1 : 0);
    // Dates are computed from the stored first edition, not from the item's current ones, so
    // repeated calls don't add up, and a leap day comes back in leap years.
    item.startDateTicks = MovedByYears(first.startDateTicks, year - firstYear);
    item.endDateTicks = MovedByYears(first.endDateTicks, year - firstYear);
    item.uniqueID = fmt::format("{}_{}", first.uniqueID, year);
}

} // namespace

void IAPCatalog::Describe(engine::Fields& f) { f("iapData", iapData); }

void IAPCatalog::Check(CatalogCheck& check) const {
    const std::int64_t farFuture = DateTime::Of(9000, 1, 1).ticks;
    for (const IAPRawItem& item : iapData) {
        check.That(!item.productID.empty(), "'{}' has no product id", item.productName);
        check.That(item.premiumCurrency >= 0 && item.freemiumCurrency >= 0, "{} takes currency away", item.productID);
        // A date of 0 passes, as it stands for no date.
        for (const std::int64_t date : {item.startDateTicks, item.endDateTicks})
            check.That(date >= 0 && date < farFuture, "{} has an absurd date", item.productID);
    }
}

const std::vector<IAPItem>& IAPCatalog::Items() {
    static std::vector<IAPItem> items;
    static std::vector<std::pair<std::size_t, const IAPRawItem*>> yearly;
    static std::pair<const IAPCatalog*, const IAPCatalog*> madeOf;

    const decltype(madeOf) files{&mainProducts.Get(), &additionalProducts.Get()};
    // `exchange` stores the new pair and returns the old one. The pair starts out as null
    // pointers, so the first call builds the list.
    if (std::exchange(madeOf, files) != files) {
        items.clear();
        yearly.clear();
        for (const IAPCatalog* file : {files.first, files.second})
            for (const IAPRawItem& raw : file->iapData) {
                if (!raw.platform.empty() && raw.platform != platformName) continue;
                // The index has to be taken before the item is appended, so that it points to the
                // new entry. Repeating is honoured only for the second file.
                if (raw.allowRepeat && file == files.second) yearly.emplace_back(items.size(), &raw);
                items.push_back(ItemOf(raw));
            }
    }
    // Runs on every call, so an edition changes when the clock passes its end, without a rebuild.
    // The log is written only when the id really changes.
    for (const auto& [index, first] : yearly) {
        const std::string before = items[index].uniqueID;
        MoveToEdition(items[index], *first, NbGameManager::GetUtcNow());
        if (items[index].uniqueID != before) engine::Log::Info("Updated uniqueID: {}", items[index].uniqueID);
    }
    return items;
}

int IAPCatalog::IndexOf(const std::string& productId) {
    const std::vector<IAPItem>& items = Items();
    const auto found = std::ranges::find(items, productId, &IAPItem::productID);
    return found != items.end() ? static_cast<int>(found - items.begin()) : -1;
}

const IAPItem* IAPCatalog::Find(const std::string& productId) {
    const int index = IndexOf(productId);
    return index >= 0 ? &Items()[index] : nullptr;
}

const IAPItem* IAPCatalog::OnSale(const std::string& productId) {
    const IAPItem* best = nullptr;
    for (const IAPItem& item : Items())
        if (item.productID == productId && (best == nullptr || item.WithinTimeframe() >= best->WithinTimeframe()))
            best = &item;
    return best;
}
