/*
 * Follows sales from the rules that choose them, through popups, the home page's shortcut and the
 * shop, to their purchase and expiry. DailySale holds the running sales and the next offer, and
 * Wake makes it look again after trophies, settings or the clock have changed. Tests therefore
 * change the player or the time first, call Wake, and then read NextOffer or visit a page. Time is
 * moved by advancing the game's clock instead of waiting. Tests that put a sale straight into
 * DailySale with AddSale pass by the rules for offering.
 */
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/bundles/LoadedBundles.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/sales/DailySale.h"
#include "game/shop/sales/SaleContents.h"
#include "game/shop/sales/SaleRules.h"
#include "game/shop/sales/screens/OfferCarouselItems.h"
#include "game/shop/sales/screens/SaleOffers.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/framework/NbModal.h"
#include "tests/persistence/SavedGame.h"
#include "tests/shop/Shopping.h"

using engine::DateTime;
using namespace Shopping;

namespace {

/// Gives the player this many trophies, and comes back to the home page.
void ComeHomeWith(GameDriver& game, int trophies) {
    // Only the difference is added, so a call with the current count, like the second one with
    // 300, leaves the trophies alone.
    Player().IncrementTrophyCount(trophies - Player().TotalTrophies());
    DailySale::Instance().Wake();
    StartupCheck::showsWindows = true;
    // The offer appears on returning to the home page, so the player has to leave it first.
    game.Tap("ShopTab");
    game.Wait(1);
    game.Tap("HomeTab");
    game.Wait(1);
}

// The clock can only be moved by a distance, so the target is turned into seconds from now.
void TravelTo(DateTime time) { engine::Clock::AdvanceForTest(time.SecondsSince(NbGameManager::GetUtcNow())); }

} // namespace

TEST(Sales, WelcomeOfferPopsUpOnceAndSurvivesRestart) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        // The welcome offer needs 300 trophies: 299 shows neither popup nor shortcut, and one more
        // brings the popup. Coming home again with 300 must not repeat it.
        ComeHomeWith(game, 299);
        EXPECT_FALSE(IsShown("SalePopup(Clone)") || IsShown("RightRail/Shortcut"));
        ComeHomeWith(game, 300);
        Picture(game, "sale-popup");
        game.Tap("SalePopup(Clone)/Frame/Close");
        game.Wait(1);
        ComeHomeWith(game, 300);
        EXPECT_FALSE(IsShown("SalePopup(Clone)"));
    });
    // Time passes between the sessions too. The sale keeps its original end, so after three hours
    // the shortcut must read 21h instead of starting afresh.
    saved.now += 3 * engine::Clock::ticksPerHour;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        EXPECT_TRUE(game.TextOf("RightRail/Shortcut/Strip/Caption").starts_with("21h"));
        CinemaOfferCarouselItem::ShowInCarousel(true, {});
        game.Wait(0.2);
        Picture(game, "home");
        TapInCarousel(game, "SaleCarouselItem(Clone)");
        TapOnceOpen(game, "SalePopup(Clone)/Frame/Close");
        game.Wait(0.5);

        GoTo(game, ShopSectionType::BigSale);
        Picture(game, "sale-in-shop");
        const int gems = Player().PremiumCurrency();
        game.Tap("Running/sale.welcome");
        PassHours(game, 22); // the sale ends while the store's dialog is open
        AnswerStore(game);
        CloseThanks(game);
        // What was begun in time is still paid, although the sale has ended and left both the shop
        // and the shortcut.
        EXPECT_GE(Player().PremiumCurrency(), gems + 400);
        EXPECT_FALSE(IsShown("Running/sale.welcome") || IsShown("RightRail/Shortcut"));
    });
}

class SaleRulesTest : public testing::Test {
protected:
    void SetUp() override { game.StartGame(); }
    // This reference is bound before the GameDriver below is constructed, so the tests rely on
    // DailySale remaining the same object once the game starts.
    DailySale& sales = DailySale::Instance();
    GameDriver game;
};

TEST_F(SaleRulesTest, StackedGroupOpensStepByStep) {
    // The welcome sale counts as already offered and the last offer is forgotten, so that neither
    // holds back the group of sales.
    Player().AddOfferedIapItem({"sale.welcome"}, true);
    SaleRules::ForgetLastOffer();
    ComeHomeWith(game, 1000);
    Picture(game, "group");
    const std::string steps = "MultiSalePopup(Clone)/Frame/List/Content/sale.ladder.";
    // A locked step can't be bought: the toast names the step that has to come first, so tapping
    // step 3 mentions the second one.
    game.Tap(steps + "3");
    EXPECT_NE(game.TextOf("Toast").find("Second Rung"), std::string::npos);
    game.Tap(steps + "1");
    AnswerStore(game);
    CloseThanks(game);
    CloseReward(game);
    // Buying step 1 opens step 2 and nothing beyond it. In the shop, step 2 takes the place of
    // step 1.
    EXPECT_TRUE(IsShown(steps + "1/Claimed") && !IsShown(steps + "2/Locked") && IsShown(steps + "3/Locked"));
    EXPECT_TRUE(IsShown("Running/sale.ladder.2") && !IsShown("Running/sale.ladder.1"));
    EXPECT_EQ(sales.NextOffer(), nullptr) << "there must be no new offer after a purchase";
}

TEST_F(SaleRulesTest, EachRuleKeepsSaleAway) {
    Player().IncrementTrophyCount(400);
    Player().CheckCurrentArena();
    // The unchanged sale passes all rules, and each case alters one aspect of a fresh copy, so the
    // objection found must come from that change. With 400 trophies just added, a limit of 399
    // shuts the player out, and a timeframe from tick 1 to tick 2 is long over.
    const IAPItem open = *IAPCatalog::Find("sale.welcome");
    ASSERT_EQ(SaleRules::ReasonNotToOffer(open), "");
    const std::pair<void (*)(IAPItem&), const char*> cases[] = {
        {[](IAPItem& item) { item.productID = "unlisted"; }, "available"},
        {[](IAPItem& item) { item.maxSalePurchases = 0; }, "remaining"},
        {[](IAPItem& item) { item.showAllArenas = false; }, "Show all arenas"},
        {[](IAPItem& item) { item.expireWithArena = true, item.standardUiPosition = 1; }, "expire"},
        {[](IAPItem& item) { item.maxTrophies = 399; }, "max trophies"},
        {[](IAPItem& item) { item.startDateTicks = 1, item.endDateTicks = 2; }, "timeframe"},
        {[](IAPItem& item) { item.abtest = 1; }, "AB variant"},
        {[](IAPItem& item) { item.popupAfterHours = 1; }, "after hours"}};
    for (const auto& [change, objection] : cases) {
        IAPItem item = open;
        change(item);
        EXPECT_NE(SaleRules::ReasonNotToOffer(item).find(objection), std::string::npos) << objection;
    }
}

TEST_F(SaleRulesTest, YearlySaleCrossesNewYearAndReturns) {
    // An edition is named after the year in which it begins, so 3 January 2026 still belongs to
    // winter_2025. Once the season is over, by 6 January, the ID already moves on to winter_2026.
    // The days are in ascending order, so the clock only moves forward.
    const std::tuple<DateTime, bool, const char*> days[] = {{DateTime::Of(2025, 12, 25), true, "sale.winter_2025"},
                                                            {DateTime::Of(2026, 1, 3), true, "sale.winter_2025"},
                                                            {DateTime::Of(2026, 1, 6), false, "sale.winter_2026"},
                                                            {DateTime::Of(2031, 1, 2), true, "sale.winter_2030"}};
    for (const auto& [day, runs, edition] : days) {
        TravelTo(day);
        EXPECT_EQ(IAPCatalog::Find("sale.winter")->IsInSeason(), runs) << edition;
        EXPECT_EQ(IAPCatalog::Find("sale.winter")->uniqueID, edition);
    }
}

TEST_F(SaleRulesTest, YearHasAtMostTwoSalesAWeek) {
    std::vector<int> days;
    std::set<int> months;
    std::map<std::string, int> offers;
    // Steps of twelve hours cover 366 days. At 24 trophies a step the player gains 4000 in about
    // 84 days, so most of the year is played with a high count.
    for (int halfDay = 0; halfDay < 2 * 366; ++halfDay) {
        engine::Clock::AdvanceForTest(12 * 3600);
        if (Player().TotalTrophies() < 4000) Player().IncrementTrophyCount(24);
        sales.Wake();
        // OfferSale is asked until it has nothing more, so several offers at one moment would be
        // counted and break the weekly limit below.
        while (const auto sale = sales.OfferSale()) {
            sales.AddSale(*sale);
            days.push_back(halfDay / 2);
            months.insert(NbGameManager::GetUtcNow().Month());
            ++offers[sale->item.productID];
        }
    }
    // Comparing each offer with the one two places earlier allows two within seven days but not
    // three: days 0, 3 and 7 pass, while 0, 3 and 6 fail.
    for (std::size_t i = 2; i < days.size(); ++i) EXPECT_GE(days[i] - days[i - 2], 7) << "day " << days[i];
    EXPECT_EQ(months.size(), 12u);
    // Reading a missing product from the map gives 0, so a sale that was never offered fails the
    // check instead of stopping the test.
    EXPECT_EQ(offers["sale.welcome"] + offers["sale.ladder.1"], 2);
    for (const char* weekly : {"sale.week.coins", "sale.week.gems", "sale.week.rares", "sale.week.epics"})
        EXPECT_GE(offers[weekly], 8) << weekly;
    EXPECT_TRUE(offers["sale.winter"] > 0 && offers["sale.summer"] > 0);
}

TEST_F(SaleRulesTest, NoOfferAfterDefeatAndOnePerSession) {
    StartupCheck::showsWindows = true;
    Player().SetTotalTrophyAmount(1000);
    NbGameManager::settings.iapStarterTest = 1; // offers the sales of this test variant
    sales.Wake();
    ASSERT_TRUE(SaleOffers::HasCurrentSale());
    /// Comes back from a match, looks at every page, and returns the number of sale popups.
    const auto salesAfter = [&](MatchResult result, MatchType type, bool isCustom = false) {
        // The match's type is set before the event, so that whatever reacts to the end of the
        // match already sees it.
        GameController::match.type = type;
        GameController::match.isCustom = isCustom;
        TDCore::onGameOverE(result);
        game.LoadScene("StandardMenu");
        int seen = 0;
        for (const char* tab : {"HomeTab", "ShopTab", "HomeTab", "InventoryTab", "EventsTab", "SocialTab", "HomeTab"}) {
            // Windows can follow one another, so each is given a second to open, counted and
            // closed with Escape before the next tab is tapped.
            for (game.Wait(1); NbModal::ModalOpen(); game.Wait(1)) {
                // The search also matches MultiSalePopup, so popups for groups of sales are
                // counted as well.
                seen += NbModal::Top()->object->name.find("SalePopup") != std::string::npos;
                game.PressKey(engine::Key::Escape);
            }
            game.Tap(tab);
        }
        return seen;
    };
    for (const auto& [type, isCustom] :
         {std::pair{MatchType::SpecialEvent, false}, {MatchType::New, false}, {MatchType::Multiplayer, true}}) {
        Session::OfferedNewSale = false; // the consolation chest counts as an offer
        EXPECT_EQ(salesAfter(MatchResult::Lose, type, isCustom), 0) << static_cast<int>(type);
    }
    ASSERT_NE(sales.NextOffer(), nullptr) << "there must have been an offer to suppress";

    // A new session allows an offer again. Three wins in that session may then bring one popup
    // altogether, not one each.
    Session::ForceNewSession();
    int offers = 0;
    for (int wins = 0; wins < 3; ++wins) offers += salesAfter(MatchResult::Win, MatchType::New);
    EXPECT_EQ(offers, 1);
}

TEST_F(SaleRulesTest, NoOfferRightAfterDownload) {
    Player().SetTotalTrophyAmount(1000);
    sales.Wake();
    // An offer is known to be ready here, so a home page without windows must be due to the
    // adopted progress.
    ASSERT_NE(sales.NextOffer(), nullptr);
    StartupCheck::showsWindows = true;
    game.Wait(0.1); // saves the progress
    SavedProgress::Take().Adopt();
    game.LoadScene("StandardMenu");
    game.Wait(2);
    EXPECT_FALSE(NbModal::ModalOpen());
}

TEST_F(SaleRulesTest, DailySaleKeepsOthersRunning) {
    EXPECT_FALSE(SaleOffers::HasCurrentSale()) << "as shipped";
    // This sale runs for a day, while the one from the test variant ends within about an hour.
    // After 1.01 hours the first must have been replaced and this one must still be there.
    sales.AddSale(CurrentSale::Of(*IAPCatalog::Find("sale.week.epics"), NbGameManager::GetUtcNow().AddDays(1).ticks));
    NbGameManager::settings.iapStarterTest = 1;
    sales.Wake();
    const std::string first = sales.GetCurrentSale()->item.productID;
    // Waking again must not swap a sale that is still running.
    sales.Wake();
    EXPECT_EQ(sales.GetCurrentSale()->item.productID, first);
    GoTo(game, ShopSectionType::BigSale);
    Picture(game, "two-sales");
    PassHours(game, 1.01);
    EXPECT_NE(sales.GetCurrentSale()->item.productID, first);
    EXPECT_TRUE(IsShown("Running/sale.week.epics") && !IsShown("Running/" + first));

    NbGameManager::settings.dailySaleProductId = "sale.week.gems";
    NbGameManager::settings.dailySaleEndTicks = NbGameManager::GetUtcNow().AddHours(5).ticks;
    sales.SetSale();
    EXPECT_TRUE(IsShown("Running/sale.week.gems"));
}

TEST_F(SaleRulesTest, OffersCountTheirOwnStock) {
    IAPItem item = *IAPCatalog::Find("sale.week.gems");
    // The limit is changed on the copy that is added, not in the catalog. One purchase therefore
    // leaves 2 - 1 = 1, counted from the sale's own stock.
    item.maxPurchasesAtOnce = 2;
    sales.AddSale(CurrentSale::Of(item, SaleRules::EndOf(item)));
    Buy(game, item.productID);
    sales.Wake();
    EXPECT_EQ(sales.GetActiveSales().at(0).GetRemainingPurchases(), 1);

    PassHours(game, 100);
    Player().IncrementTrophyCount(300);
    // The trophies would suffice for the welcome sale, but it is marked as offered, so nothing is
    // left to offer until a state without any sales is loaded.
    Player().AddOfferedIapItem({"sale.welcome"}, true);
    sales.Wake();
    EXPECT_EQ(sales.NextOffer(), nullptr);
    sales.LoadSalesFromJson(R"({"currentCryptoKey": 4})");
    EXPECT_NE(sales.NextOffer(), nullptr);
}

TEST_F(SaleRulesTest, RunningSalePaysWhatItShows) {
    Player().SetPremiumCurrency(0);
    const auto buysSevenGems = [&](const std::string& button) {
        // The blank after the 7 matters, since a name beginning with 70 would pass without it.
        EXPECT_TRUE(game.TextOf(button + "/Contents/Tiles/SaleTile(Clone)/Name").starts_with("7 ")) << button;
        const int gems = Player().PremiumCurrency();
        game.Tap(button);
        AnswerStore(game);
        CloseThanks(game);
        CloseReward(game);
        EXPECT_EQ(Player().PremiumCurrency(), gems + 7) << button;
    };
    for (const char* id : {"sale.week.gems", "sale.ladder.1"}) {
        IAPItem asOffered = *IAPCatalog::Find(id);
        // The running sale gets an amount that differs from the catalog's. Showing 7 and paying 7
        // proves that both come from the stored sale.
        asOffered.premiumCurrency = 7;
        sales.AddSale(CurrentSale::Of(asOffered, SaleRules::EndOf(asOffered)));
        if (asOffered.saleGroup.empty()) {
            GoTo(game, ShopSectionType::BigSale);
            buysSevenGems("Running/sale.week.gems");
        }
    }
    // The ladder sale was added last and is expected at the back of the list. It belongs to a
    // group, so it is bought in the group's popup instead of the shop.
    SaleOffers::ShowExistingSalePopup(sales.GetActiveSales().back());
    game.Wait(1);
    buysSevenGems("MultiSalePopup(Clone)/Frame/List/Content/sale.ladder.1");
}

TEST_F(SaleRulesTest, ShortcutShowsNewestSaleFirst) {
    const auto begin = [&](const char* id, int graphic) {
        IAPItem item = *IAPCatalog::Find(id);
        item.saleGraphic = graphic;
        sales.AddSale(CurrentSale::Of(item, SaleRules::EndOf(item)));
    };
    const auto onShortcut = [&] { return game.Get<SaleOfferCarouselItem>("RightRail/Shortcut").Sale().item.productID; };
    begin("sale.welcome", 1);
    begin("sale.week.gems", 3);
    // The sale begun last is shown at once, and the next Wake passes the shortcut on to the other
    // one.
    EXPECT_EQ(onShortcut(), "sale.week.gems");
    sales.Wake();
    EXPECT_EQ(onShortcut(), "sale.welcome");
}

TEST_F(SaleRulesTest, OffersOnRailTakeTurns) {
    CinemaOfferCarouselItem::ShowInCarousel(true, {});
    std::set<std::string> seen;
    // One look a second for 20 seconds collects the names of the items that take turns. Filtering
    // by parent leaves out items elsewhere, such as the shortcut, and the set ignores repeats.
    for (int second = 0; second < 20; ++second, game.Wait(1))
        for (const auto* item : engine::SceneManager::FindAll<OfferCarouselItemBase>())
            if (item->object->Parent()->name == "Offers") seen.insert(item->object->name);
    EXPECT_EQ(seen.size(), 2u) << "the pass and the cinema";
}

TEST_F(SaleRulesTest, SaleCanBringItsOwnLayout) {
    // The bundle is packed on the spot, and its layout adds an object named Flags by which it can
    // be recognized. The event afterwards announces the new bundle before any sale asks for it.
    LoadedBundles::Add("salebanners",
                       ContentBundle::Open(ContentBundle::Pack(
                           "salebanners", {{"Parade.xml", R"(<object name="Parade" layout="shop/SaleButton">
                                                                 <object name="Flags" size="90"/> </object>)"}})));
    AssetManager::onAssetBundlesLoaded();
    // No layout is called Missing, so that sale must fall back to the usual button, which has a
    // price but no flags.
    for (const auto& [id, layout] : {std::pair{"sale.welcome", "Parade"}, {"sale.week.gems", "Missing"}}) {
        IAPItem item = *IAPCatalog::Find(id);
        item.overridePrefab = layout;
        sales.AddSale(CurrentSale::Of(item, SaleRules::EndOf(item)));
    }
    GoTo(game, ShopSectionType::BigSale);
    Picture(game, "own-layout");
    EXPECT_TRUE(IsShown("Running/sale.welcome/Flags"));
    EXPECT_TRUE(IsShown("Running/sale.week.gems/Price") && !IsShown("Running/sale.week.gems/Flags"));
}

TEST_F(SaleRulesTest, ContentsListPreciousItemsFirst) {
    const auto list = [](const IAPItem& item) {
        std::string text;
        for (const RewardLine& line : SaleContents::Of(item))
            text += fmt::format("{} {}{}, ", line.amount, line.rewardType, line.rewardId);
        return text;
    };
    // The list is sorted by worth and not by the order of the fields: the avatar leads and the
    // coins come last.
    EXPECT_EQ(list({.premiumCurrency = 50, .freemiumCurrency = 100, .chestId = "GoldChest", .avatars = {10}}),
              "1 Avatar10, 50 Gems, 1 ChestGoldChest, 100 Coins, ");
    // With showChestAsItems the chest is replaced by its contents, and equal kinds are merged: 300
    // coins of the item and 40 from the chest make one line of 340.
    EXPECT_EQ(list({.freemiumCurrency = 300, .chestId = "SupportChest", .showChestAsItems = true}),
              "1 CardRare, 10 CardCommon, 340 Coins, ");
}
