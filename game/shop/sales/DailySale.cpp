/*
 * Finds popup sales, offers them one at a time and keeps the active ones in the sales file.
 * `FindPopupSales` fills `allSales` from the item catalog. `OfferSale` hands out a copy from
 * there, which becomes active only when it is passed to `AddSale`. Purchases arrive in
 * `OnItemPurchase`, which lowers the stock and activates the next step of a group. `Wake` starts
 * over: it empties the state, loads the file and then searches. Popup sales need an initialized
 * `Purchaser`.
 */
#include "game/shop/sales/DailySale.h"

#include "game/core/NbGameManager.h"
#include "game/core/utilities/NbRandom.h"
#include "game/economy/SaleGracePeriod.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/ShopFile.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/purchases/SoldItem.h"
#include "game/shop/sales/SaleRules.h"

#include <set>

namespace {

bool WasOffered(const IAPItem& item) { return UserData::Instance()->IapItemHasBeenOffered(item.ForRecord()); }

auto OfProduct(const std::string& productId) {
    return [productId](const CurrentSale& sale) { return sale.item.productID == productId; };
}

// An item that expires with its arena is over once the player is past its position: position 3
// still runs in arena 3, but not in arena 4.
bool IsOver(const CurrentSale& sale) {
    const bool isOutgrown = sale.item.expireWithArena && sale.item.standardUiPosition < UserData::Instance()->Arena();
    return sale.HasEnded() || isOutgrown || !sale.HasRemainingPurchases();
}

/// Returns whether this version of the game can give what the sale contains. The sale may have begun on another device
/// or with other content.
bool CanBeGiven(const CurrentSale& sale) { return SoldItem(sale.item).CanBeGiven(); }

// Creates the object during static initialization, so that its constructor subscribes to purchases
// without waiting for `Wake`.
const DailySale& hearingPurchasesFromTheStart = DailySale::Instance();

} // namespace

DailySale& DailySale::Instance() {
    // Never deleted, so no destructor runs at exit while other static objects may still use the
    // sales.
    static DailySale& sales = *new DailySale;
    return sales;
}

DailySale::DailySale() { Purchaser::onItemPurchased.Subscribe(this, &DailySale::OnItemPurchase); }

void DailySale::Wake() {
    // Everything is emptied first, because `LoadSaleCatalog` leaves `saleCatalog` as it is when no
    // file is loaded, and `FindPopupSales` skips products that are already in `allSales`.
    allSales.clear();
    saleCatalog = {};
    newestProduct.clear();
    currentSale.reset();
    LoadSaleCatalog();
    SetSale();
}

void DailySale::SetSale() {
    if (offerPopupSales) FindPopupSales();
    ChooseDailySale();
    OnSaleCatalogLoaded();
}

// ---------------------------------------------------------------- popup sales

void DailySale::FindPopupSales() {
    if (!Purchaser::IsInitialized()) return;
    // Every valid item outside collections is added, but at most one from all collections
    // together.
    std::vector<IAPItem> found, ofCollections;
    for (const IAPItem& item : IAPCatalog::Items()) {
        const std::string objection = SaleRules::ReasonNotToOffer(item);
        if (logPopupSales)
            engine::Log::Info("Checking IAP item {} {}: {}", item.productName, item.productID, objection);
        if (objection.empty()) (item.InCollection() ? ofCollections : found).push_back(item);
    }

    // Counted before the offered items are removed. With 3 valid items of which 2 were offered,
    // the third is chosen and gets the count 3. If all 3 were offered, none is chosen in this
    // search, and the record is reset instead.
    const int validCount = static_cast<int>(ofCollections.size());
    std::erase_if(ofCollections, &WasOffered);
    if (!ofCollections.empty()) {
        found.push_back(ofCollections[NbRandom::Next(static_cast<int>(ofCollections.size()))]);
        found.back().validCollectionSaleCount = validCount;
    } else if (validCount > 0) {
        UserData::Instance()->ResetIapSaleCollection();
    }
    // `SetSale` can run repeatedly. A product that was found before keeps its entry, including an
    // `offerSale` that `OfferSale` has already cleared.
    for (const IAPItem& item : found)
        if (std::ranges::none_of(allSales, OfProduct(item.productID)))
            allSales.push_back(CurrentSale::Of(item, SaleRules::EndOf(item)));
}

const CurrentSale* DailySale::NextOffer() const {
    if (!Purchaser::IsInitialized()) return nullptr;
    // A rejected step also blocks the later entries of its group, so that the player isn't offered
    // a step beyond it. Sales without a group never enter this set.
    std::set<std::string> rejectedGroups;
    const CurrentSale* best = nullptr;
    for (const CurrentSale& sale : allSales) {
        const IAPItem& item = sale.item;
        // Check the rules again, because the player may have bought something since the sale was found.
        if (!sale.offerSale || rejectedGroups.contains(item.saleGroup) ||
            (!item.skipOfferedCheck && WasOffered(item)) || !SaleRules::ReasonNotToOffer(item).empty()) {
            if (sale.IsGroupedSale()) rejectedGroups.insert(item.saleGroup);
        } else if (item.priority > (best != nullptr ? best->item.priority : -1)) {
            best = &sale;
        }
    }
    return best;
}

std::optional<CurrentSale> DailySale::OfferSale() {
    const CurrentSale* next = NextOffer();
    if (next == nullptr) return std::nullopt;
    // `NextOffer` returns a read-only pointer into `allSales`. Its distance from the start gives
    // the index of the entry to change.
    CurrentSale& sale = allSales[next - allSales.data()];
    // Keeps `NextOffer` from choosing the entry again, even if the item has `skipOfferedCheck`.
    sale.offerSale = false;
    sale.endTimeTicks = SaleRules::EndOf(sale.item); // the menu may have been open for a long time
    SaleRules::NoteOffer(sale.item);
    if (logPopupSales) engine::Log::Info("Found sale {} {}", sale.item.productName, sale.item.productID);
    return sale;
}

std::vector<CurrentSale> DailySale::FindGroupedSales(const CurrentSale& firstSale) {
    std::vector<CurrentSale> steps;
    // The steps keep the order of the catalog, which `AddNextSaleInGroup` relies on to find the
    // next one.
    for (const IAPItem& item : IAPCatalog::Items())
        if (item.isSaleItem && item.saleGroup == firstSale.item.saleGroup && item.IsInSeason() &&
            SoldItem(item).CanBeGiven())
            steps.push_back(CurrentSale::Plain(item, firstSale.endTimeTicks));
    return steps;
}

// ---------------------------------------------------------------- active sales

void DailySale::LoadSaleCatalog() {
    // If there is no text to load, the catalog stays as it is. A text that can't be adopted leads
    // to the previous copy, and if that fails too, to the recovery. The result is then saved over
    // the unusable file.
    if (const auto text = FileLoad::LoadString(FileType::Sales); text && !Adopt(*text)) {
        const auto previous = FileLoad::LoadPreviousCopy(FileType::Sales);
        if (!previous || !Adopt(*previous)) RecoverFromLostFile();
        SaveSaleCatalog();
    }
    if (std::erase_if(saleCatalog.activeSales, &IsOver) > 0) SaveSaleCatalog();
    OnSaleCatalogLoaded();
}

bool DailySale::Adopt(const std::string& json) {
    // The old encoding is refused before parsing, so callers treat it like an unreadable file. A
    // refusal leaves `saleCatalog` unchanged.
    const bool isOfOldEncoding = json.find("currentCryptoKey") != std::string::npos;
    auto stored = isOfOldEncoding ? std::nullopt : ShopFile::Parse<SaleCatalog>(json);
    if (!stored) return false;
    saleCatalog = std::move(*stored);
    // The stored index may come from a catalog with another order, so it is looked up again by
    // product id.
    for (CurrentSale& sale : saleCatalog.activeSales) sale.iapIndex = IAPCatalog::IndexOf(sale.item.productID);
    return true;
}

/// The lost file may have contained a running sale, so the next sale can be offered without a waiting time.
void DailySale::RecoverFromLostFile() {
    // Must come before `SetSale`, whose search checks the waiting time. The search finds nothing
    // while `Purchaser` isn't initialized, hence the check for an empty list below.
    SaleRules::ForgetLastOffer();
    SetSale();
    if (allSales.empty()) return;
    std::erase(UserData::Instance()->userDataInfo.purchases.offeredIapItems, allSales.front().item.productID);
    // Set explicitly, because `CurrentSale::Of` sets it only for items that are offered as a
    // popup.
    allSales.front().offerSale = true;
}

void DailySale::SaveSaleCatalog() const { ShopFile::Save(FileType::Sales, GetSaleCatalogAsJson()); }

void DailySale::AddSale(const CurrentSale& sale) {
    if (sale.item.productID.empty() || SaleAlreadyActive(sale)) return;
    UserData::Instance()->AddOfferedIapItem(sale.item.ForRecord(), true);
    // A running sale of the product has already caused the return above, so this can only remove
    // an ended one. The list thus keeps one entry per product, with the newest at the end.
    std::erase_if(saleCatalog.activeSales, OfProduct(sale.item.productID));
    saleCatalog.activeSales.push_back(sale);
    newestProduct = sale.item.productID;
    SaveSaleCatalog();
    OnSaleCatalogLoaded();
}

// The new step ends when `sale` does, so buying a step doesn't extend the offer. If all steps have
// been bought, nothing is added.
void DailySale::AddNextSaleInGroup(const CurrentSale& sale) {
    for (const CurrentSale& step : FindGroupedSales(sale))
        if (!PurchaseRecords::HasPreviouslyPurchased(step.item)) return AddSale(step);
}

bool DailySale::SaleAlreadyActive(const CurrentSale& sale) const {
    const auto active = std::ranges::find_if(saleCatalog.activeSales, OfProduct(sale.item.productID));
    return active != saleCatalog.activeSales.end() && !active->HasEnded();
}

// Unlike `GetMostRecentSale`, this doesn't check the stock or whether the player has outgrown the
// arena.
std::vector<CurrentSale> DailySale::GetOfferedSales() const {
    std::vector<CurrentSale> sales;
    for (const CurrentSale& sale : saleCatalog.activeSales) {
        if (sale.HasEnded() || !WasOffered(sale.item) || !CanBeGiven(sale)) continue;
        // The active sales are oldest first, so a later step replaces the earlier one of its
        // group.
        if (sale.IsGroupedSale())
            std::erase_if(sales, [&](const CurrentSale& each) { return each.item.saleGroup == sale.item.saleGroup; });
        sales.push_back(sale);
    }
    return sales;
}

std::optional<CurrentSale> DailySale::GetMostRecentSale() const {
    const auto& sales = saleCatalog.activeSales;
    const auto last = std::find_if(sales.rbegin(), sales.rend(),
                                   [](const CurrentSale& sale) { return !IsOver(sale) && CanBeGiven(sale); });
    return last != sales.rend() ? std::optional(*last) : std::nullopt;
}

CurrentSale DailySale::Latest(const CurrentSale& sale) const {
    const auto active = std::ranges::find_if(saleCatalog.activeSales, OfProduct(sale.item.productID));
    // The product may have been offered again since the caller got its copy. A different end
    // reveals that, and the caller then keeps its own sale.
    return active != saleCatalog.activeSales.end() && active->endTimeTicks == sale.endTimeTicks ? *active : sale;
}

// Popup sales that were found but not activated, and the daily sale, remain.
void DailySale::ClearActiveSales() {
    saleCatalog = {};
    SaveSaleCatalog();
    OnSaleCatalogLoaded();
}

void DailySale::OnItemPurchase(const Order& order) {
    const RemoteSettings& settings = NbGameManager::settings;
    SaleGracePeriod::SetPopupSaleGracePeriod(order.item.isSaleItem ? settings.salePurchaseGraceHours
                                                                   : settings.nonSalePurchaseGraceHours);

    const auto isBought = OfProduct(order.item.productID);
    // The daily sale counts too, but an active sale of the same product takes precedence. This is
    // a copy, because `AddNextSaleInGroup` can change the list of active sales and so invalidate
    // `bought`.
    std::optional<CurrentSale> shown = currentSale && isBought(*currentSale) ? currentSale : std::nullopt;
    const auto bought = std::ranges::find_if(saleCatalog.activeSales, isBought);
    if (bought != saleCatalog.activeSales.end()) {
        shown = *bought;
        if (bought->countRemainingPurchases) {
            --bought->remainingPurchases;
            SaveSaleCatalog();
        }
    }
    if (shown && shown->IsGroupedSale()) AddNextSaleInGroup(*shown);
    OnSaleCatalogLoaded();
}

std::string DailySale::GetSaleCatalogAsJson() const { return engine::ToJson(saleCatalog); }

// Adopting the text neither saves the catalog nor raises `OnSaleCatalogLoaded`.
void DailySale::LoadSalesFromJson(const std::string& json) {
    if (!Adopt(json)) RecoverFromLostFile();
}

// The callback uses `Wake` because that discards the sales in memory, including found ones and the
// daily sale, before it reads the file.
static const SavedProgress::Owner saleFile{FileType::Sales, &engine::FromJson<SaleCatalog>,
                                           [] { DailySale::Instance().Wake(); }};
