#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"
#include "game/analytics/PlayerStat.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/testers/SROptions.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/deals/DealDraw.h"
#include "game/shop/offers/DailyEmotes.h"
#include "game/shop/purchases/PurchaseQueue.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/persistence/SavedGame.h"
#include "tests/shop/Shopping.h"
#include "tests/support/Ads.h"
#include "tests/support/NbPlayTests.h"

using namespace Shopping;

class ShopPage : public testing::Test {
protected:
    void SetUp() override {
        game.StartGame();
        Player().SetFreemiumCurrency(2000);
        Player().SetPremiumCurrency(300);
        game.Wait(2);
    }
    static std::pair<int, int> Purse() { return {Player().FreemiumCurrency(), Player().PremiumCurrency()}; }

    GameDriver game;
};

TEST_F(ShopPage, GiftIsFreeOnceThenCostsAds) {
    DailyDeals::ReplaceDailyDeal(0, {.playerClass = "Gems", .payout = 5});
    Ads::MakeInstant(game);
    EXPECT_TRUE(IsShown("ShopTab/Icon/Badge"));
    game.Tap("ShopTab");
    game.Wait(1);
    Picture(game, "top");
    GoTo(game, ShopSectionType::DailyDeals);
    EXPECT_FALSE(DailyDeals::ClaimGift(DailyDeals::TicketOf(1), true)) << "a card isn't a gift";
    game.Tap("Deal0");
    EXPECT_TRUE(IsShown("FlyIns/Premium"));
    EXPECT_FALSE(DailyDeals::ClaimGift(DailyDeals::TicketOf(0), false));
    game.Wait(2);
    EXPECT_FALSE(IsShown("ShopTab/Icon/Badge"));
    Picture(game, "deals");
    for (int tap = 0; tap < 3; ++tap) {
        game.Tap("Deal0");
        game.Wait(3);
    }
    EXPECT_EQ(Purse(), std::pair(2000, 315));
    EXPECT_TRUE(IsShown("Deal0/SoldOut"));
}

TEST_F(ShopPage, AdPaysItsGiftAfterDealsEnd) {
    DailyDeals::ReplaceDailyDeal(0, {.playerClass = "Gems", .payout = 5, .purchasedCount = 1});
    Ads::WaitUntilReady(game);
    GoTo(game, ShopSectionType::DailyDeals);
    game.Tap("Deal0");
    PassHours(game, 24.1);
    Ads::Watch(game);
    EXPECT_EQ(Purse(), std::pair(2000, 305));
    game.Wait(1);
    EXPECT_EQ(DailyDeals::Slots().front().purchasedCount, 0) << "the next deals must have a free gift";
}

TEST_F(ShopPage, OpensAtWaitingGift) {
    for (const char* sale : {"sale.welcome", "sale.week.epics"}) {
        SROptions::Set("TestSaleProductId", std::string(sale));
        SROptions::Press("AddSaleToShop");
    }
    game.Tap("ShopTab");
    game.Wait(0.3);
    game.Tap("Deal0");
    EXPECT_FALSE(DailyDeals::IsGiftWaiting());
}

TEST_F(ShopPage, SectionsGrowWhenPageOpens) {
    const auto scaleOfDeals = [&] { return game.Find("Deals").transform.LocalScale().x; };
    StandardUIController::Instance()->ChangePage(StandardMenuPage::Shop);
    game.PlayFrames(2);
    EXPECT_LT(scaleOfDeals(), 0.9f);
    game.Wait(0.4);
    EXPECT_EQ(scaleOfDeals(), 1);
}

TEST_F(ShopPage, PlusLeadsToCoinsAndGems) {
    using Page = StandardMenuPage;
    const auto rectOf = [&](const char* path) { return game.Get<engine::RectTransform>(path).ScreenRect(); };
    for (const Page page : {Page::MainMenu, Page::Inventory, Page::Events, Page::Social, Page::Shop}) {
        StandardUIController::Instance()->ChangePage(page);
        game.Wait(1);
        game.Tap("Header/ToShop");
        game.Wait(1);
        const engine::Rect list = rectOf("ShopPage/List");
        EXPECT_NEAR(rectOf("CoinOffers").max.y, list.max.y, 5) << engine::NameOf(page);
        EXPECT_GT(rectOf("GemPacks/Shelf/Gems1").min.y, list.min.y) << engine::NameOf(page);
    }
}

TEST_F(ShopPage, CardDealIsSoldOnce) {
    const DailyPlayerDynamic deal{12, "Rare", false, 4, 300, false, true};
    DailyDeals::ReplaceDailyDeal(1, deal);
    DailyDeals::ReplaceDailyDeal(2, deal);
    GoTo(game, ShopSectionType::DailyDeals);
    EXPECT_TRUE(IsShown("Deal2/Goods/Card/New"));
    const glm::vec2 card = game.PositionOf("Deal2");
    game.Tap(card);
    game.Tap(card);
    game.Wait(1);
    Picture(game, "card");
    const glm::vec2 buy = game.PositionOf("CardWindow(Clone)/Frame/Content/Buy");
    game.Tap(buy);
    game.Tap(buy);
    CloseReward(game);
    EXPECT_FALSE(IsShown("CardWindow(Clone)"));
    EXPECT_EQ(Purse(), std::pair(1700, 300));
    EXPECT_EQ(Inventory::Instance()->GetPlayerInfoStatic(12)->CardCount(), 3);
    EXPECT_TRUE(IsShown("Deal2/SoldOut") && !IsShown("Deal1/SoldOut"));
    EXPECT_FALSE(DailyDeals::PurchasePlayer(DailyDeals::TicketOf(2)));

    const PlayerInfoStatic& sold = *Inventory::Instance()->GetPlayerInfoStatic(12);
    sold.SetLevel(sold.TopLevel());
    game.Tap("Deal1");
    game.Wait(1);
    EXPECT_EQ(game.TextOf("CardWindow(Clone)/Frame/Content/Stage/Copies"), "Max level");
    DailyDeals::RefreshDeals(true);
    game.Tap(buy);
    EXPECT_NE(NbPlayTests::FindText("The deals have just changed!"), nullptr) << "the window had shown another deal";
    EXPECT_EQ(Purse(), std::pair(1700, 300));
}

TEST_F(ShopPage, CardIsNotNewOnceOwned) {
    DailyDeals::ReplaceDailyDeal(1, {12, "Rare", false, 4, 300, false, true});
    GoTo(game, ShopSectionType::DailyDeals);
    ASSERT_TRUE(IsShown("Deal1/Goods/Card/New"));
    Inventory::Instance()->AddCards(*Inventory::Instance()->GetPlayerInfoStatic(12), 1);
    EXPECT_FALSE(IsShown("Deal1/Goods/Card/New"));
}

TEST_F(ShopPage, FreeChestDealIsFreeOnlyOnce) {
    DailyDeals::ReplaceDailyDeal(1, {.playerClass = "Chest"});
    GoTo(game, ShopSectionType::DailyDeals);
    const int chests = Player().TotalChests();
    const auto buy = [&](bool isReplaced) {
        game.Tap("Deal1");
        game.Wait(1);
        if (isReplaced) DailyDeals::ReplaceDailyDeal(1, {.playerClass = "Chest"});
        game.Tap(game.Find("ChestWindow(Clone)").FindDeep("Buy")->Path());
    };
    buy(true);
    EXPECT_NE(NbPlayTests::FindText("The deals have just changed!"), nullptr);
    game.Wait(1);
    buy(false);
    EXPECT_FALSE(DailyDeals::PurchaseChest(DailyDeals::TicketOf(1)));
    EXPECT_EQ(Player().TotalChests(), chests + 1);
}

TEST_F(ShopPage, SlowDoubleTapsBuyNothing) {
    DailyDeals::ReplaceDailyDeal(1, {.playerClass = "LegendaryChest", .price = 30, .generatedFromJson = true});
    GoTo(game, ShopSectionType::DailyDeals);
    for (const auto& [offer, window, price] : {std::tuple("Deal1", "ChestWindow(Clone)", "Buy"),
                                               {"Deal2", "CardWindow(Clone)", "Buy"},
                                               {"Deals/Footer/Refresh", "Popup", "Ok"}}) {
        game.Tap(offer);
        game.Wait(0.43);
        game.Tap(NbPlayTests::PositionOf(*game.Find(window).FindDeep(price))); // may be where the offer was
        EXPECT_EQ(Purse(), std::pair(2000, 300)) << offer;
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
}

TEST_F(ShopPage, NewLegendaryIsSoldOnlyWhileOneIsMissing) {
    const DailyPlayerDynamic deal{.playerClass = "NewLegendaryChest", .price = 30, .generatedFromJson = true};
    const auto isOffered = [&] { return DailyDeals::Slots()[1].playerClass == deal.playerClass; };
    DailyDeals::ReplaceDailyDeal(1, deal);
    GoTo(game, ShopSectionType::DailyDeals);
    game.Tap("Deal1");
    game.Wait(2);
    ASSERT_TRUE(isOffered());
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (card->rarity == "Legendary") Inventory::Instance()->Grant(*card, 1);
    game.Tap(game.Find("ChestWindow(Clone)").FindDeep("Buy")->Path());
    EXPECT_NE(NbPlayTests::FindText("The deals have just changed!"), nullptr);
    EXPECT_EQ(Purse(), std::pair(2000, 300));
    EXPECT_FALSE(isOffered());

    DailyDeals::ReplaceDailyDeal(1, deal);
    game.Wait(5); // until the toast has disappeared
    game.Tap("Deal1");
    EXPECT_FALSE(isOffered()) << "players mustn't buy gems for a deal that they can't get";
    EXPECT_NE(NbPlayTests::FindText("The deals have just changed!"), nullptr);
}

TEST_F(ShopPage, DealsRenewDailyOrForCoinsAndAds) {
    Ads::MakeInstant(game);
    GoTo(game, ShopSectionType::DailyDeals);
    for (const char* button : {"Popup/Frame/Buttons/Ok", "Popup/Frame/Buttons/Cancel"}) {
        DailyDeals::ClaimGift(DailyDeals::TicketOf(0), false);
        Player().SetFreemiumCurrency(1000);
        game.Tap("Deals/Footer/Refresh");
        game.Wait(2);
        Picture(game, "refresh");
        game.Tap(button);
        game.Wait(3);
        EXPECT_TRUE(DailyDeals::IsGiftWaiting()) << button;
    }
    EXPECT_EQ(DailyDeals::CoinRefreshPrice(), Price::Coins(5000));
    EXPECT_FALSE(DailyDeals::RefreshDealsAd() || DailyDeals::RefreshDealsCoins());

    DailyDeals::ClaimGift(DailyDeals::TicketOf(0), false);
    PassHours(game, 23.9);
    EXPECT_FALSE(DailyDeals::IsGiftWaiting());
    PassHours(game, 0.2);
    EXPECT_FALSE(DailyDeals::Slots().front().purchased);
    EXPECT_EQ(DailyDeals::CoinRefreshPrice(), Price::Coins(1000));

    ASSERT_TRUE(DailyDeals::Slots()[4].IsLocked());
    Player().IncrementTrophyCount(350);
    Player().CheckCurrentArena();
    EXPECT_TRUE(!DailyDeals::Slots()[4].IsLocked() && DailyDeals::Slots()[5].IsLocked());
}

TEST_F(ShopPage, DrawFollowsItsTable) {
    const DailyDealList table{{{1, 0, "Coins"},
                               {2, 0, "Gems"},
                               {.Arena = 2, .Slot = 1, .Class = "Rare", .Percent = 1, .ID = "5_6", .IDChance = "1_0"},
                               {.Arena = 2, .Slot = 2, .Class = "Rare", .Percent = 1, .ID = "5_6", .IDChance = "1_0"},
                               {2, 3, "Epic", 90, 4, true, 1, "5_6", "1_0"},
                               {.Arena = 2, .Slot = 4, .Class = "Rare", .Percent = 1, .ID = "x_5"},
                               {.Class = "LegendaryChest", .Category = "Churn"}},
                              6};
    const auto slots = DealDraw().DrawAll(table, 9);
    EXPECT_EQ(slots[0].playerClass, "Gems") << "arenas beyond the table use its last one";
    EXPECT_EQ(std::pair(slots[1].id, slots[2].id), std::pair(5, 6));
    EXPECT_EQ(Inventory::Instance()->GetPlayerInfoStatic(slots[3].id)->rarity, "Epic") << "no listed card is left";
    EXPECT_EQ(slots[3].NextPrice(), Price::Gems(90));
    EXPECT_EQ(slots[4].id, 5) << "a row without shares means its first card";
    EXPECT_EQ(slots[5].payout, DealDraw::neverUnlocked);
    EXPECT_EQ(DealDraw().DrawAll(table, 2, "Churn")[4].playerClass, "LegendaryChest");
    for (const DailyPlayerDynamic& slot : DealDraw().DrawBuiltIn())
        EXPECT_GT(slot.Line().amount, 0) << slot.playerClass;
}

TEST_F(ShopPage, GemsBuyCoinsChestsAndEmotes) {
    GoTo(game, ShopSectionType::FreemiumCurrency);
    Picture(game, "coins");
    game.Tap("Coins0");
    game.Wait(0.6);
    Picture(game, "coin-window");
    TapOnceOpen(game, "CurrencyWindow(Clone)/Frame/Content/Buy");
    EXPECT_EQ(Purse(), std::pair(2800, 260));

    game.Wait(2);
    GoTo(game, ShopSectionType::DailyEmotes);
    Picture(game, "emotes");
    game.Tap("Emote0");
    game.Wait(0.6);
    EXPECT_TRUE(IsShown("EmoteWindow(Clone)/Frame/Content/Stage/Bubble")) << "the emote must play";
    Picture(game, "emote-window");
    TapOnceOpen(game, "EmoteWindow(Clone)/Frame/Content/Buy");
    CloseReward(game);
    EXPECT_EQ(Purse(), std::pair(2800, 10));
    EXPECT_TRUE(IsShown("Emote0/SoldOut"));
    Player().SetPremiumCurrency(250);
    const std::vector<int> emotes = DailyEmotes::CurrentEmotes();
    DailyEmotes::Load();
    EXPECT_EQ(DailyEmotes::CurrentEmotes(), emotes) << "the emotes must stay for the day";
    EXPECT_FALSE(DailyEmotes::Purchase(emotes[0]));
    EXPECT_EQ(Purse(), std::pair(2800, 250));

    GoTo(game, ShopSectionType::Chests);
    game.Tap("ShopChests/Shelf/King");
    game.Wait(1);
    Picture(game, "chest-window");
    game.Tap(game.Find("ChestWindow(Clone)").FindDeep("Buy")->Path());
    ReadPopup(game);
    game.Wait(1);
    Picture(game, "gems");
    game.Tap("Gems2");
    game.Wait(0.7);
    Picture(game, "dialog");
    AnswerStore(game);
    CloseThanks(game);
    EXPECT_EQ(Purse(), std::pair(2800, 250 + 900));
    EXPECT_FALSE(IsShown("Gems1/Extra"));
}

TEST_F(ShopPage, SecondTapBuysNothing) {
    GoTo(game, ShopSectionType::PremiumCurrency);
    game.Tap("Gems2");
    game.Wait(0.2);
    game.Tap("Dialog/Box/Frame/Buttons/Yes"); // this button may be where the pack's button was
    game.Wait(0.5);
    EXPECT_TRUE(IsShown("Dialog/Box"));
    AnswerStore(game, false);
}

TEST_F(ShopPage, ConstantTapsCloseNoticeButBuyNothing) {
    NativeDialog::OpenDialog("Notice", "This one costs nothing.", "Okay");
    Purchaser::BuyProductID("gems.1"); // asks after the notice, in the same place
    game.Wait(0.5);
    const glm::vec2 okay = game.PositionOf("Dialog/Box/Frame/Buttons/Yes");
    for (int tap = 0; tap < 20; ++tap) { // "Buy" will be to the right of the middle
        game.Tap(okay + glm::vec2(tap % 3 == 0 ? engine::Window::Size().x / 5 : 0, 0));
        game.Wait(0.2);
    }
    game.frameSeconds = 0.15; // in such slow frames, taps that are 0.35 s apart seem to be 0.3 or 0.45 s apart
    for (int tap = 0; tap < 10; ++tap) {
        game.Tap(okay + glm::vec2(engine::Window::Size().x / 5, 0));
        game.PlayFrames(tap % 2);
    }
    ASSERT_NE(NativeDialog::Current(), nullptr) << "the player has bought something";
    EXPECT_NE(NativeDialog::Current()->title, "Notice");
    AnswerStore(game, false);
}

TEST_F(ShopPage, StarterPackGoesAndPurchasesRestore) {
    GoTo(game, ShopSectionType::BigSale);
    game.Tap("Sales/StarterPack");
    game.Wait(0.6);
    Picture(game, "starter");
    TapOnceOpen(game, "StarterPackWindow(Clone)/Frame/Content/Offer");
    AnswerStore(game);
    CloseThanks(game);
    CloseReward(game);
    EXPECT_FALSE(IsShown("Sales/StarterPack") || IsShown("StarterPackWindow(Clone)"));

    GoTo(game, ShopSectionType::NonConsumables);
    game.Tap("Lasting/Thanks");
    AnswerStore(game);
    CloseThanks(game);
    game.Wait(1);
    Picture(game, "bottom");
    const auto restore = [&] {
        game.Tap("Lasting/Restore");
        ReadPopup(game);
        EXPECT_NE(ReadPopup(game).find("Purchases restored."), std::string::npos);
    };
    restore();
    EXPECT_FLOAT_EQ(PurchaseRecords::GetSpentAmount(), 1.99f + 2.99f) << "a restored purchase must not count twice";
    Player().CreateDefaultUserData();
    restore();
    CloseThanks(game);
    EXPECT_EQ(Player().GetPurchaseCount("thanks.makers"), 1);
}

TEST_F(ShopPage, TestersOpenHiddenWindows) {
    const auto press = [&](const char* action) {
        SROptions::Press(action);
        game.Wait(1);
    };
    press("ShowSavedVipOffer");
    EXPECT_EQ(game.TextOf("VipSection/Active/Text"), "3d 5h Remaining");
    Picture(game, "vip");
    PassHours(game, 78);
    EXPECT_TRUE(IsShown("VipSection/Inactive"));

    press("QueueLives");
    EXPECT_EQ(PurchaseQueue::PopLives(), 3);
    EXPECT_EQ(PurchaseQueue::PopLives(), 0);
    const std::string before = DailyEmotes::GetDailyEmotesAsJson() + DailyDeals::GetDailyDealsAsJson();
    press("WriteAndReadShopJson");
    EXPECT_EQ(DailyEmotes::GetDailyEmotesAsJson() + DailyDeals::GetDailyDealsAsJson(), before);

    std::string counters;
    PlayerStat::onSendPlayerStat.Subscribe(
        &Player(), [&](const PlayerStat& stat, const std::string&) { counters += stat.counter + " "; });
    SROptions::Press("SendSmallReports");
    EXPECT_EQ(counters, "display_ad_rewarded_shown xpromo ");

    press("BuyNonConsumable");
    AnswerStore(game);
    CloseThanks(game);
    press("ShowStoreCurrencyWindow");
    TapOnceOpen(game, "CurrencyWindow(Clone)/Frame/Content/Buy");
    AnswerStore(game, false);
    ReadPopup(game);
    press("ShowDeprecatedShop");
    EXPECT_EQ(game.TextOf("DeprecatedShop(Clone)/Frame/Content/Pack1/Price"), "$4.99");
    EXPECT_EQ(game.TextOf("DeprecatedShop(Clone)/Frame/Content/Pack2/Price"), "$9.99 $19.99") << "the former price";
    Picture(game, "old-shop");
}

TEST(ShopClock, SettingItBackRenewsNothing) {
    SavedGame saved;
    for (const bool isFirstVisit : {true, false}) {
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            game.StartGame();
            GoTo(game, ShopSectionType::DailyDeals);
            EXPECT_EQ(DailyDeals::ClaimGift(DailyDeals::TicketOf(0), false), isFirstVisit);
        });
        saved.now -= 3 * engine::Clock::ticksPerDay;
    }
}
