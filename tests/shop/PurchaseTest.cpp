/*
 * Exercises buying through the Purchaser against the in-game test store, from the request to the
 * confirmed grant. An order passes from the store to the Purchaser, waits for its thanks window,
 * pays out when that window closes, and stays in the OrderBook until the grant is confirmed. The
 * fixture starts a game with no gems, so its balances are plain sums of what was granted. The
 * later tests create their own GameDriver, because they have to leave orders behind or break the
 * store before StartGame runs.
 */
#include "engine/core/Json.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/Calendar.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "game/shop/purchases/Purchaser.h"
#include "services/store/OrderBook.h"
#include "tests/persistence/SavedGame.h"
#include "tests/shop/Shopping.h"

using services::OrderBook;
using services::Store;

class StorePurchase : public testing::Test {
protected:
    void SetUp() override {
        game.StartGame();
        Player().SetPremiumCurrency(0);
    }
    static int Gems() { return Player().PremiumCurrency(); }
    static bool IsProcessing() { return Shopping::IsShown("ProcessingTransaction(Clone)"); }

    GameDriver game;
};

TEST_F(StorePurchase, IsGrantedWhenThanksClose) {
    Purchaser::BuyProductID("gems.1");
    EXPECT_TRUE(IsProcessing());
    Shopping::AnswerStore(game);
    game.Wait(1);
    EXPECT_FALSE(IsProcessing());
    // The store has answered and the processing window is gone, yet the balance is unchanged:
    // closing the thanks window is what pays out, not the arrival of the order.
    EXPECT_EQ(Gems(), 0);
    Shopping::CloseThanks(game);
    EXPECT_EQ(Gems(), 160);
    Shopping::CloseReward(game);
    EXPECT_TRUE(OrderBook::Read().empty()) << "the grant must be confirmed";

    // The first purchase of a gem pack counts double and later ones don't: gems.1 brings 160 and
    // then 80, so 160 + 80 = 240. The money spent rises by the full price both times.
    Shopping::Buy(game, "gems.1");
    EXPECT_EQ(Gems(), 240);
    EXPECT_FLOAT_EQ(PurchaseRecords::GetSpentAmount(), 2 * IAPCatalog::Find("gems.1")->price);
    EXPECT_EQ(Player().GetPurchaseCount("gems.1"), 2);
}

TEST_F(StorePurchase, StarterPackAndPassBringExtras) {
    const PlayerInfoStatic& bonus = *Inventory::Instance()->GetPlayerInfoStatic(12);
    ASSERT_TRUE(bonus.IsLocked());
    Shopping::Buy(game, "starterpack");
    EXPECT_EQ(Gems(), 300) << "only gem packs count double";
    EXPECT_FALSE(bonus.IsLocked());
    Shopping::CloseReward(game);
    Shopping::Buy(game, "battle.pass.plus");
    EXPECT_TRUE(Player().IsBattlePassUnlocked());
    EXPECT_GT(Player().BattlePassTier(), 0);
    EXPECT_EQ(CoopEntries::Count(), 10);
}

TEST_F(StorePurchase, FailuresSayWhyAndGrantNothing) {
    // The flag buys goes to AnswerStore, so the first case is a working store whose dialog the
    // player turns down, while the other two are purchases that the store declines or signs badly.
    const struct {
        Store::NextAnswer answer;
        bool buys;
        const char* text;
    } cases[] = {{Store::NextAnswer::Normal, false, "has been cancelled"},
                 {Store::NextAnswer::Declined, true, "Issue with payment"},
                 {Store::NextAnswer::BadlySigned, true, "Try Again Later"}};
    // Of the three cases only the badly signed receipt should log this error, so it is announced
    // once, before the loop.
    game.ExpectError("A receipt isn't from the store or isn't for this game");
    for (const auto& each : cases) {
        Store::Instance().nextAnswer = each.answer;
        Purchaser::BuyProductID("gems.2");
        Shopping::AnswerStore(game, each.buys);
        EXPECT_NE(Shopping::ReadPopup(game).find(each.text), std::string::npos) << each.text;
        EXPECT_FALSE(IsProcessing());
    }
    // Escape while the store's dialog is open has to count as a cancellation, just like the
    // dialog's own refusal.
    Purchaser::BuyProductID("gems.1");
    game.Wait(1);
    game.PressKey(engine::Key::Escape);
    EXPECT_NE(Shopping::ReadPopup(game).find("has been cancelled"), std::string::npos);
    Purchaser::BuyProductID("gems.2"); // the badly signed order is still open
    EXPECT_NE(Shopping::ReadPopup(game).find("Restore"), std::string::npos);
    Purchaser::BuyProductID("no.such.product");
    EXPECT_NE(Shopping::ReadPopup(game).find("Try Again Later"), std::string::npos);
    EXPECT_EQ(Gems(), 0);
    // The badly signed order for gems.2 was kept although it granted nothing. Restoring finds it
    // again and pays 900, the doubled first purchase of a pack worth 450.
    Purchaser::RestorePurchases();
    Shopping::CloseThanks(game);
    EXPECT_EQ(Gems(), 900);
}

TEST_F(StorePurchase, OpenDialogSellsNoPassAtSeasonEnd) {
    Purchaser::BuyProductID("battle.pass");
    game.Wait(1);
    // The clock jumps to 20 seconds before the next season while the dialog is still open, so the
    // check made when the purchase began no longer holds when the answer comes.
    engine::Clock::AdvanceForTest(Calendar::SecondsUntil(Calendar::NextSeason()) - 20);
    Shopping::AnswerStore(game);
    game.Wait(1);
    EXPECT_TRUE(OrderBook::Read().empty()) << "the pass would only last for seconds";
}

TEST_F(StorePurchase, ForgedReceiptGrantsNothing) {
    services::PurchaseRecord record{.orderId = "1", .packageName = NbGameManager::AppIdentifier, .productId = "gems.1"};
    // Signing comes first and the product is swapped afterwards, so the text no longer matches its
    // signature. The package name changes only after that, which leaves the second receipt
    // correctly signed but meant for another game. The third is neither readable JSON nor a proper
    // signature.
    services::Receipt changed = services::Receipt::Sign(record, OrderBook::PrivateKey());
    changed.json.replace(changed.json.find("gems.1"), 6, "gems.6");
    record.packageName = "another.game";
    for (const auto& receipt : {changed, services::Receipt::Sign(record, OrderBook::PrivateKey()), {"{", "zz"}}) {
        game.ExpectError("A receipt isn't from the store or isn't for this game");
        Purchaser::Instance()->ProcessPurchase(receipt);
    }
    EXPECT_TRUE(Purchaser::Instance()->WaitingOrders().empty());
}

// The processing window gives up within 10.5 seconds. A silent store leaves nothing behind,
// whereas a slow one delivers after the window has gone, and that order must still be thanked for
// and paid. The result is 160, so the silent attempt didn't use up the doubled first purchase.
TEST_F(StorePurchase, LateOrderCountsAfterTimeout) {
    Store::Instance().nextAnswer = Store::NextAnswer::Silent;
    Purchaser::BuyProductID("gems.1");
    game.Wait(10.5);
    EXPECT_FALSE(IsProcessing());

    Store::Instance().nextAnswer = Store::NextAnswer::Slow;
    Purchaser::BuyProductID("gems.1");
    Shopping::AnswerStore(game);
    game.Wait(10.5);
    EXPECT_FALSE(IsProcessing());
    Shopping::CloseThanks(game);
    EXPECT_EQ(Gems(), 160);
}

TEST_F(StorePurchase, OrdersWaitInTurnForNextMenu) {
    // The second product is bought before the first one's thanks window is closed, so two orders
    // are pending when the scene changes.
    for (const char* product : {"gems.1", "gems.2"}) {
        Purchaser::BuyProductID(product);
        Shopping::AnswerStore(game);
    }
    game.Wait(1);
    game.LoadScene("StandardMenu");
    EXPECT_EQ(Gems(), 0) << "an order must not be granted because its scene closes";
    Shopping::CloseThanks(game);
    Shopping::CloseReward(game);
    Shopping::CloseThanks(game);
    EXPECT_EQ(Gems(), 160 + 900) << "both orders showed twice the gems";
}

TEST_F(StorePurchase, OrderDuringMatchWaitsForMenu) {
    Store::Instance().nextAnswer = Store::NextAnswer::Slow;
    Purchaser::BuyProductID("gems.1");
    Shopping::AnswerStore(game);
    // The match must start only after the processing window has given up, so that the slow order
    // arrives while the player is fighting.
    game.WaitUntil([] { return !IsProcessing(); }, 11, "the end of the wait");
    game.Wait(0.5);
    game.Tap("Battle/Start");
    game.WaitUntil(&TDCore::GameControl::IsReady, 60, "the boards");
    game.WaitUntil([] { return !Purchaser::Instance()->WaitingOrders().empty(); }, 30, "the order");
    // Two more seconds give a thanks window the chance to appear wrongly during the match.
    game.Wait(2);
    EXPECT_FALSE(Shopping::IsShown("PurchaseSuccess(Clone)"));
    EXPECT_EQ(Gems(), 0);

    TDCore::GameControl::Surrender();
    game.WaitUntil([] { return Shopping::IsShown("Options/Continue"); }, 20, "the end of the match");
    game.Wait(1);
    game.Tap("Options/Continue");
    Shopping::CloseThanks(game);
    EXPECT_EQ(Gems(), 160);
}

TEST(StoreConnection, IsTriedFiveTimes) {
    GameDriver game;
    int failures = 0, ends = 0;
    engine::Subscriber listener;
    // Listeners and the fault are set before StartGame, because the first connection attempt
    // belongs to the start and would otherwise go uncounted.
    Purchaser::onPurchaserInitFailed.Subscribe(&listener, [&] { ++failures; });
    Purchaser::onPurchaserInitialized.Subscribe(&listener, [&] { ++ends; });
    Store::Instance().faults.error = "closed";
    game.StartGame();
    game.Wait(13);
    // Every failed attempt raises the failure event, but the initialized event comes once, after
    // the last attempt, even though the state is then FAIL.
    EXPECT_EQ(std::pair(failures, ends), std::pair(5, 1));
    EXPECT_EQ(Purchaser::state, PurchaserState::FAIL);
    Purchaser::BuyProductID("gems.1");
    EXPECT_NE(Shopping::ReadPopup(game).find("Check your internet"), std::string::npos);

    // The store is still closed for the first half second and opens only then, so success shows
    // that the attempts go on after a failure.
    Purchaser::Instance()->Initialize();
    game.Wait(0.5);
    Store::Instance().faults = {};
    game.Wait(1.5);
    EXPECT_TRUE(Purchaser::ReadyForPurchase()) << "a later attempt must reach the store";
    EXPECT_EQ(Purchaser::GetPrice("gems.1"), "$0.99");
}

/// Leaves an order from before the game's start. If `isShownKnown`, it contains what the player was shown.
template <class Item> static void LeaveOrder(const Item& shown, bool isShownKnown) {
    // The product's ID doubles as the order's ID, so orders left by one test must be for different
    // products.
    services::PurchaseRecord record{
        .orderId = shown.productID, .packageName = NbGameManager::AppIdentifier, .productId = shown.productID};
    // Without this payload the game has only the product's ID to work out the goods from.
    if (isShownKnown) record.developerPayload = engine::ToJson(shown);
    OrderBook::Add({record});
}

TEST(StoreOrders, OldOnesBringChestAndDoubleFirstPack) {
    GameDriver game;
    LeaveOrder(IAPItem{.productID = "gems.1"}, false);
    LeaveOrder(IAPItem{.productID = "gems.2"}, false);
    LeaveOrder(IAPItem{.productID = "sale.of.a.chest", .premiumCurrency = 400, .chestId = "SaleLegendaryChest"}, true);
    game.StartGame();
    Player().SetPremiumCurrency(0);
    // The orders are paid one after another: 160, then 610, then 1010. Neither gem order records
    // what was shown, so only the first is doubled (2 * 80) and gems.2 brings its plain 450.
    for (const int gems : {160, 160 + 450, 160 + 450 + 400}) {
        Shopping::CloseThanks(game);
        EXPECT_EQ(Player().PremiumCurrency(), gems);
        if (gems <= 160 + 450) Shopping::CloseReward(game);
    }
    game.Wait(1);
    EXPECT_TRUE(OrderBook::Read().empty());
}

TEST(StoreOrders, RemovedProductsBringWhatWasShown) {
    GameDriver game;
    LeaveOrder(IAPItem{.productID = "sale.gone", .premiumCurrency = 77, .emotes = {16}}, true);
    LeaveOrder(IAPItem{.productID = "sale.forgotten", .premiumCurrency = 5}, false);
    LeaveOrder(IAPItem{.productID = "sale.of.a.lost.chest", .chestId = "NoSuchChest"}, true);
    // SoldItem also records the contents of its chests, here a card that this game doesn't know.
    // LeaveOrder is a template so that it can store either type.
    SoldItem later; // sold by a version with more cards
    later.productID = "sale.of.a.new.card";
    later.chestId = "GoldChest";
    later.chests = {
        {.chestType = Chests::ChestType::GoldChest, .specialCardGrantId = {999}, .specialCardGrantQuantity = {1}}};
    LeaveOrder(later, true);
    game.ExpectError("sale.of.a.new.card) contains something unknown");
    game.ExpectError("sale.forgotten is not in the catalog");
    game.ExpectError("sale.of.a.lost.chest) contains something unknown");
    game.StartGame();
    Player().SetPremiumCurrency(0);
    Shopping::CloseThanks(game);
    Shopping::CloseReward(game);
    game.Wait(1);
    EXPECT_EQ(Player().PremiumCurrency(), 77);
    EXPECT_TRUE(std::ranges::count(Player().UnlockedEmotes(), 16));
    // Only sale.gone can be granted, from its payload. The other three orders stay open instead of
    // being confirmed without their goods.
    EXPECT_EQ(OrderBook::Read().size(), 3u);
    EXPECT_FALSE(Shopping::IsShown("Popup/Frame") || Shopping::IsShown("PurchaseSuccess(Clone)"));
}

// Three sessions share one save: the first buys and stops before the thanks window closes, the
// second grants but loses the confirmation and crashes, and the third meets the same order again.
// It must confirm that order without paying twice, so the balance stays at 160 and the amount
// spent at one price.
TEST(StoreOrders, RepeatUntilGrantIsConfirmed) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        Player().SetPremiumCurrency(0);
        Purchaser::BuyProductID("gems.1");
        Shopping::AnswerStore(game);
    });
    saved.PlayFromFirstFrame(
        [](GameDriver& game) {
            game.StartGame();
            Store::Instance().faults.silent = true; // the confirmation is lost
            Shopping::CloseThanks(game);
            game.Wait(1);
        },
        SavedGame::End::Crash);
    saved.PlayFromFirstFrame([](GameDriver& game) {
        // Read before StartGame, since the start itself confirms the order and empties the book.
        EXPECT_EQ(OrderBook::Read().size(), 1u);
        game.StartGame();
        EXPECT_FALSE(Shopping::IsShown("PurchaseSuccess(Clone)"));
        EXPECT_EQ(Player().PremiumCurrency(), 160);
        EXPECT_FLOAT_EQ(PurchaseRecords::GetSpentAmount(), 0.99f);
        EXPECT_TRUE(OrderBook::Read().empty());
    });
}
