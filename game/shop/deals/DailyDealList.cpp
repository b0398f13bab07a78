#include "game/shop/deals/DailyDealList.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/Catalog.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/deals/DailyPlayerDynamic.h"

namespace {

Catalog<DailyDealList> usualDeals("data/dailyDeals", &AssetManager::LoadDailyDealData);
Catalog<DailyDealList> lowCoinDeals("data/dailyDealsLow", &AssetManager::LoadDailyDealLowCoinData);

DailyPlayerDynamic KindOfRow(const DailyDealData& row) { return {.playerClass = row.Class}; }

void AuditDraw(const DailyDealList::Rows& rows, const std::string& what, CatalogCheck& check) {
    float sum = 0;
    for (const DailyDealData* row : rows) sum += row->Percent;
    if (check.That(!rows.empty(), "{} has no rows", what))
        check.That(std::abs(sum - 1) < 0.001f, "the percentages of {} add up to {}", what, sum);
}

void AuditRow(const DailyDealData& row, CatalogCheck& check) {
    const DailyPlayerDynamic kind = KindOfRow(row);
    const std::string place = fmt::format("{} in slot {} of arena {}", row.Class, row.Slot, row.Arena);
    check.That(!kind.IsGift() || (row.Slot == 0 && row.Category.empty()), "{} is a gift outside slot 0", place);
    check.That(kind.IsGift() || kind.IsLocked() || row.Price > 0, "{} has no price", place);
    check.That(!kind.ChestType() || Chests::GetChestInfo(*kind.ChestType()), "{} has no chest", place);
    check.That(!kind.IsCard() ||
                   !Inventory::Instance()->GetPoolOfAvailableCards(row.Class, std::max(row.Arena - 1, 0)).empty(),
               "{} has no card", place);
}

} // namespace

void DailyDealData::Describe(engine::Fields& f) {
    f("Arena", Arena)("Slot", Slot)("Class", Class)("Price", Price)("Payout", Payout)("IsGems", IsGems);
    f("Percent", Percent)("ID", ID)("IDChance", IDChance)("CardPool", CardPool)("Category", Category);
}

void DailyDealList::Describe(engine::Fields& f) { f("allDeals", allDeals)("deaSlots", deaSlots); }

DailyDealList::Rows DailyDealList::RowsOf(int arenaNumber, int slot) const {
    int highestArena = 0;
    for (const DailyDealData& row : allDeals) highestArena = std::max(highestArena, row.Arena);
    Rows rows;
    for (const DailyDealData& row : allDeals)
        if (row.Slot == slot && row.Arena == std::min(arenaNumber, highestArena)) rows.push_back(&row);
    return rows;
}

DailyDealList::Rows DailyDealList::RowsOf(const std::string& category) const {
    Rows rows;
    for (const DailyDealData& row : allDeals)
        if (row.Category == category) rows.push_back(&row);
    return rows;
}

int DailyDealList::HighestUnlockedSlot(int arenaNumber) const {
    for (int slot = deaSlots - 1; slot > 0; --slot)
        for (const DailyDealData* row : RowsOf(arenaNumber, slot))
            if (row->Class != DailyDealData::CLASS_LOCKED) return slot;
    return 0;
}

void DailyDealList::Check(CatalogCheck& check) const {
    check.That(!allDeals.empty(), "there are no deals");
    check.That(deaSlots > 0 && deaSlots <= 30, "there are {} slots", deaSlots);
    for (const DailyDealData& row : allDeals)
        check.That(KindOfRow(row).IsOfKnownClass(), "'{}' isn't a class of deal", row.Class);
}

void DailyDealList::Audit(CatalogCheck& check) const {
    for (int arena = 1; arena <= std::ssize(ArenaCatalog::Current().arena); ++arena) {
        check.That(std::ranges::count(allDeals, arena, &DailyDealData::Arena) > 0, "arena {} has no rows", arena);
        for (int slot = 0; slot < deaSlots; ++slot)
            AuditDraw(RowsOf(arena, slot), fmt::format("slot {} of arena {}", slot, arena), check);
    }
    for (const char* category : {DailyDealData::CATEGORY_CHURN, DailyDealData::CATEGORY_CHURN_PAYER})
        AuditDraw(RowsOf(category), category, check);
    for (const DailyDealData& row : allDeals) AuditRow(row, check);
}

const DailyDealList* DailyDealList::LoadDailyDealInfo() { return usualDeals.Exists() ? &usualDeals.Get() : nullptr; }

const DailyDealList* DailyDealList::LoadDailyDealLowCoinInfo() {
    return lowCoinDeals.Exists() ? &lowCoinDeals.Get() : nullptr;
}
