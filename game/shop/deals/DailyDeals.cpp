#include "game/shop/deals/DailyDeals.h"

#include "game/cards/inventory/Inventory.h"
#include "game/churn/ChurnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/economy/Rewards.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/ShopFile.h"
#include "game/shop/deals/DealDraw.h"
#include "game/shop/reports/ShopReports.h"
#include "game/stats/GameStatTracker.h"

namespace {

constexpr const char *coinRefreshesKey = "CoinRefreshAvailable", *adRefreshesKey = "AdRefreshAvailable";

DailyDealsDynamicCatalog todaysDeals;
int dealsEdition = 0;

int ArenaNumber() { return UserData::Instance()->Arena() + 1; }

void TellOfDeals() {
    DailyDeals::OnChanged();
    DailyDeals::OnNotifyFreeDeal(DailyDeals::IsGiftWaiting());
}

void SaveDeals() {
    ShopFile::Save(FileType::Deals, DailyDeals::GetDailyDealsAsJson());
    TellOfDeals();
}

void AdoptDeals(DailyDealsDynamicCatalog deals) {
    todaysDeals = std::move(deals);
    ++dealsEdition;
}

const DailyDealList* TableForPlayer() {
    const bool isLow = UserData::Instance()->FreemiumCurrency() < NbGameManager::settings.lowCurrencyAmount;
    return isLow ? DailyDealList::LoadDailyDealLowCoinInfo() : DailyDealList::LoadDailyDealInfo();
}

void GenerateNewDailyDeals() {
    const DailyDealList* table = TableForPlayer();
    const char* churn = ChurnManager::DailyDealPayerActive() ? DailyDealData::CATEGORY_CHURN_PAYER
                        : ChurnManager::DailyDealActive()    ? DailyDealData::CATEGORY_CHURN
                                                             : "";
    AdoptDeals({NbGameManager::GetUtcNowTicks(),
                table != nullptr ? DealDraw().DrawAll(*table, ArenaNumber(), churn) : DealDraw().DrawBuiltIn()});
    SaveDeals();
}

/// Returns the smallest number of slots that a new set of deals can have. If a stored set has fewer, it is replaced, so
/// a higher number here would draw new deals, with a new gift, every time the menu opens.
int ExpectedDeals() {
    const auto slotsOf = [](const DailyDealList* table) {
        return table != nullptr ? table->deaSlots : DailyDealList().deaSlots;
    };
    return std::min(slotsOf(DailyDealList::LoadDailyDealInfo()), slotsOf(DailyDealList::LoadDailyDealLowCoinInfo()));
}

bool AreUsable(const DailyDealsDynamicCatalog& deals) {
    const auto isSound = [](const DailyPlayerDynamic& slot) {
        return slot.IsOfKnownClass() &&
               (!slot.IsCard() || Inventory::Instance()->GetPlayerInfoStatic(slot.id) != nullptr);
    };
    return std::ssize(deals.playerDynamic) >= ExpectedDeals() && std::ranges::all_of(deals.playerDynamic, isSound);
}

void MarkBought(DailyDeals::Ticket ticket) {
    todaysDeals.playerDynamic.at(ticket.slot).UpdatePurchase();
    SaveDeals();
}

void RefreshEarly(const char* counterKey, int refreshesLeft) {
    NbPrefs::SetInt(counterKey, refreshesLeft - 1);
    NbPrefs::SetString("LastRefreshedDealTick", std::to_string(NbGameManager::GetUtcNowTicks()));
    GenerateNewDailyDeals();
}

void CorrectStart() {
    static bool reportedAnomaly = false;
    const std::int64_t start = todaysDeals.startTime, end = DailyDeals::CycleEnd().ticks;
    if (!Calendar::CorrectIfAhead(todaysDeals.startTime)) return;
    if (!std::exchange(reportedAnomaly, true)) Report::DealTimerAnomaly(start, end);
    SaveDeals();
}

} // namespace

void DailyDeals::Init() {
    RefreshDeals(false);
    CorrectStart();
    UnlockDailyDealSlots();
}

void DailyDeals::RefreshDeals(bool forceRefresh) {
    auto stored = ShopFile::Load<DailyDealsDynamicCatalog>(FileType::Deals);
    if (forceRefresh || !stored || !AreUsable(*stored)) return GenerateNewDailyDeals();
    AdoptDeals(std::move(*stored));
    TellOfDeals();
}

void DailyDeals::UnlockDailyDealSlots() {
    // A slot is due if the player has reached its arena. A chest is also replaced if it promises a new card and the
    // player has them all by now, or if newer content has filled it with goods that only a later version knows.
    const auto isDue = [](const DailyPlayerDynamic& slot) {
        return (slot.IsLocked() && slot.payout <= ArenaNumber()) || (slot.IsOpen() && !slot.CanBeSold());
    };
    auto& slots = todaysDeals.playerDynamic;
    const DailyDealList* table = std::ranges::any_of(slots, isDue) ? DailyDealList::LoadDailyDealInfo() : nullptr;
    if (table == nullptr) return;
    DealDraw draw(slots);
    for (int slot = 0; slot < std::ssize(slots); ++slot)
        if (isDue(slots[slot])) slots[slot] = draw.DrawSlot(table->RowsOf(ArenaNumber(), slot));
    ++dealsEdition; // an open window must not sell the new deal for a price that it doesn't show
    SaveDeals();
}

const std::vector<DailyPlayerDynamic>& DailyDeals::Slots() { return todaysDeals.playerDynamic; }

std::vector<DailyPlayerDynamic> DailyDeals::GetActiveDailyDeals() {
    std::vector<DailyPlayerDynamic> slots = Slots();
    std::erase_if(slots, [](const DailyPlayerDynamic& slot) { return slot.purchased; });
    return slots;
}

DailyDeals::Ticket DailyDeals::TicketOf(int slot) { return {slot, dealsEdition}; }

const DailyPlayerDynamic* DailyDeals::OpenDeal(Ticket ticket) {
    if (ticket.edition != dealsEdition || ticket.slot < 0 || ticket.slot >= std::ssize(Slots())) return nullptr;
    return Slots()[ticket.slot].IsOpen() ? &Slots()[ticket.slot] : nullptr;
}

std::string DailyDeals::DailyDealCatalogString() {
    std::vector<int> ids;
    for (const DailyPlayerDynamic& slot : Slots())
        ids.push_back(slot.playerClass == "Gems" ? -1 : slot.IsGift() ? -2 : slot.id);
    return fmt::format("{}", fmt::join(ids, "_"));
}

// ---------------------------------------------------------------- buying

bool DailyDeals::ClaimGift(Ticket ticket, bool hasWatchedAd) {
    const DailyPlayerDynamic* deal = OpenDeal(ticket);
    if (deal == nullptr || !deal->IsGift() || !(deal->NextPrice().IsFree() || hasWatchedAd)) return false;
    const auto gift = Rewards::GrantSilently({deal->Line()}, RewardSource::DailyDeal);
    if (!gift) return false;
    MarkBought(ticket);
    Report::GiftClaimed(*gift);
    OnDealClaimed();
    return true;
}

bool DailyDeals::PurchasePlayer(Ticket ticket) {
    const DailyPlayerDynamic* deal = OpenDeal(ticket);
    if (deal == nullptr || !deal->IsCard() || deal->NextPrice().IsUnaffordable()) return false;
    const RewardLine cards = deal->Line();
    Report::CardDealBought(cards.Id(), cards.amount, deal->NextPrice());
    if (!Rewards::Buy(deal->NextPrice(), {cards}, RewardSource::DailyDealCard, "txtReceived")) return false;
    MarkBought(ticket);
    GameStatTracker::DailyDealPurchased(Inventory::Instance()->GetPlayerInfoStatic(cards.Id())->rarity);
    FileSave::RequestUploadOfAll();
    OnDealClaimed();
    return true;
}

bool DailyDeals::PurchaseChest(Ticket ticket) {
    const DailyPlayerDynamic* deal = OpenDeal(ticket);
    if (deal == nullptr || !deal->ChestType()) return false;
    if (!deal->CanBeSold()) {
        UnlockDailyDealSlots(); // replaces the deal
        return false;
    }
    const ChestInfo* chest = Chests::GetChestInfo(*deal->ChestType(), UserData::Instance()->Arena());
    if (chest == nullptr || !Chests::PurchaseChest(*chest, deal->NextPrice().amount, true)) return false;
    MarkBought(ticket);
    const ChestCards& legendaries = chest->cards.back();
    GameStatTracker::ChestPurchased(legendaries.guaranteed + legendaries.newCards > 0);
    return true;
}

// ---------------------------------------------------------------- new deals

engine::DateTime DailyDeals::CycleEnd() { return engine::DateTime{todaysDeals.startTime}.AddHours(refreshCooldown); }

bool DailyDeals::IsDue() { return !Slots().empty() && CycleEnd() < NbGameManager::GetUtcNow(); }

bool DailyDeals::IsGiftWaiting() { return IsDue() || (!Slots().empty() && !Slots().front().purchased); }

void DailyDeals::RenewIfDue() {
    CorrectStart();
    if (!IsDue()) return;
    ResetDailyDealRefreshes();
    GenerateNewDailyDeals();
}

int DailyDeals::CoinRefreshAvailable() { return NbPrefs::GetInt(coinRefreshesKey, CoinRefreshMax); }
int DailyDeals::AdRefreshAvailable() { return NbPrefs::GetInt(adRefreshesKey, AdRefreshMax); }

Price DailyDeals::CoinRefreshPrice() {
    return Price::Coins(refreshCoinPrices[std::clamp(CoinRefreshMax - CoinRefreshAvailable(), 0, CoinRefreshMax - 1)]);
}

bool DailyDeals::RefreshDealsCoins() {
    const Price price = CoinRefreshPrice();
    if (CoinRefreshAvailable() <= 0) return false;
    if (!Pay(price)) {
        Report::DealsRefreshUnaffordable(price.amount, DailyDealCatalogString());
        return false;
    }
    RefreshEarly(coinRefreshesKey, CoinRefreshAvailable());
    Report::DealsRefreshed(price.amount, DailyDealCatalogString());
    return true;
}

bool DailyDeals::RefreshDealsAd() {
    if (AdRefreshAvailable() <= 0) return false;
    RefreshEarly(adRefreshesKey, AdRefreshAvailable());
    return true;
}

void DailyDeals::ResetDailyDealRefreshes() {
    NbPrefs::SetInt(coinRefreshesKey, CoinRefreshMax);
    NbPrefs::SetInt(adRefreshesKey, AdRefreshMax);
}

void DailyDeals::ReplaceDailyDeal(int slot, const DailyPlayerDynamic& deal) {
    if (Slots().empty()) return; // the shop's page is switched off, so no deals have been drawn
    DailyDealsDynamicCatalog deals{NbGameManager::GetUtcNowTicks(), Slots()};
    deals.playerDynamic.at(slot) = deal;
    AdoptDeals(std::move(deals));
    SaveDeals();
}

// ---------------------------------------------------------------- the file

std::string DailyDeals::GetDailyDealsAsJson() { return engine::ToJson(todaysDeals); }

void DailyDeals::LoadDailyDealsFromJson(const std::string& json) {
    auto deals = ShopFile::Parse<DailyDealsDynamicCatalog>(json);
    if (!deals || !AreUsable(*deals)) return;
    AdoptDeals(std::move(*deals));
    TellOfDeals();
}

static const SavedProgress::Owner dealFile{FileType::Deals, &engine::FromJson<DailyDealsDynamicCatalog>,
                                           [] { DailyDeals::Init(); }};
