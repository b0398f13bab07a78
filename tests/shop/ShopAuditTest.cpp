// Tests which mistakes in the shop's catalogs the build refuses.

#include "game/core/bundles/CatalogCheck.h"
#include "game/shop/deals/DailyDealList.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>

namespace {

// Joins everything the audit reports into one text, so an empty result means that it found
// nothing, and a test can look for a fragment without knowing the full wording.
template <class Catalog> std::string MistakesOf(const Catalog& catalog) {
    CatalogCheck check;
    catalog.Audit(check);
    return fmt::format("{}", fmt::join(check.mistakes, "; "));
}

class ShopAudit : public testing::Test {
protected:
    void SetUp() override { game.StartGame(); }
    GameDriver game;
};

} // namespace

TEST_F(ShopAudit, RejectsUnfairOrUnsellableProducts) {
    // Builds a catalog from a single changed copy, so the shipped catalog stays as it is and other
    // products add no mistakes of their own. The copy starts out as a Consumable, which one of the
    // cases then changes.
    const auto mistakesOf = [](const char* id, void (*change)(IAPRawItem&)) {
        IAPRawItem item{*IAPCatalog::Find(id), "Consumable"};
        change(item);
        return MistakesOf(IAPCatalog{{item}});
    };
    const struct {
        const char* product;
        void (*change)(IAPRawItem&);
        const char* mistake;
    } cases[] = {
        {"gems.2", [](IAPRawItem& item) { item.productName.clear(); }, "no name"},
        {"gems.2", [](IAPRawItem& item) { item.price = 0; }, "no price"},
        {"gems.2", [](IAPRawItem& item) { item.platform = "Linux"; }, "bound to a platform"},
        {"gems.2", [](IAPRawItem& item) { item.productTypeName = "NonConsumable"; }, "never give its goods"},
        {"gems.6", [](IAPRawItem& item) { item.premiumCurrency = 5000; }, "worse rate"},
        {"sale.welcome", [](IAPRawItem& item) { item.startDateTicks = 5; }, "only one of its dates"},
        {"sale.welcome", [](IAPRawItem& item) { item.allowRepeat = true; }, "yearly and has no dates"},
        {"sale.welcome", [](IAPRawItem& item) { item.chestId = "PaperChest"; }, "unknown chest"},
        {"sale.welcome", [](IAPRawItem& item) { item.specialGrant = "mythic"; }, "unknown special grant"},
        {"sale.welcome", [](IAPRawItem& item) { item.emotes = {9999}; }, "unknown emote"},
        {"sale.welcome", [](IAPRawItem& item) { item.avatars = {9999}; }, "unknown avatar"},
        {"sale.welcome", [](IAPRawItem& item) { item.showAllArenas = false; }, "never be offered"},
        {"sale.welcome", [](IAPRawItem& item) { item.saleValue = 30; }, "is only worth"},
        {"sale.welcome", [](IAPRawItem& item) { item.saleGraphic = 77; }, "unknown banner"},
        {"sale.welcome", [](IAPRawItem& item) { item.saleGroup = "Nobodys"; }, "unknown group banner"},
        {"sale.welcome", [](IAPRawItem& item) { item.overridePrefab = "Nobodys"; }, "unknown layout"},
    };
    for (const auto& [product, change, mistake] : cases) {
        // The untouched product must pass first. Otherwise a mistake that was there all along
        // could be taken for the effect of the change.
        EXPECT_EQ(mistakesOf(product, [](IAPRawItem&) {}), "");
        EXPECT_NE(mistakesOf(product, change).find(mistake), std::string::npos) << mistake;
    }
}

TEST_F(ShopAudit, RejectsDealTablesWithGapsOrGifts) {
    const DailyDealList shipped = *DailyDealList::LoadDailyDealInfo();
    EXPECT_EQ(MistakesOf(shipped), "");
    // Returns a reference into the given table, so assigning to the result edits that table. The
    // kind must occur in it, because the search result is dereferenced without a check.
    const auto firstOf = [](DailyDealList& table, const char* kind) -> DailyDealData& {
        return *std::ranges::find(table.allDeals, kind, &DailyDealData::Class);
    };
    // These are std::function and not plain function pointers, because the first three changes
    // capture firstOf. They break single rows, while the last two remove all rows of an arena or a
    // category to leave a gap.
    const std::pair<std::function<void(DailyDealList&)>, const char*> cases[] = {
        {[&](DailyDealList& table) { firstOf(table, "Coins").Slot = 1; }, "is a gift outside slot 0"},
        {[&](DailyDealList& table) { firstOf(table, "Common").Price = 0; }, "has no price"},
        {[&](DailyDealList& table) { firstOf(table, "Common").Percent = 0.4f; }, "add up to"},
        {[](DailyDealList& table) { std::erase_if(table.allDeals, [](auto& row) { return row.Arena == 3; }); },
         "arena 3 has no rows"},
        {[](DailyDealList& table) { std::erase_if(table.allDeals, [](auto& row) { return row.Category == "Churn"; }); },
         "Churn has no rows"},
    };
    for (const auto& [change, mistake] : cases) {
        // Every case starts from a fresh copy of the shipped table, so the damage done by one
        // doesn't carry over and hide what the next should cause.
        DailyDealList table = shipped;
        change(table);
        EXPECT_NE(MistakesOf(table).find(mistake), std::string::npos) << mistake;
    }
}
