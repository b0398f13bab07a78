#include "engine/ui/Label.h"
#include "engine/window/Window.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/core/time/Seasons.h"
#include "game/pass/BattlePass.h"
#include "game/pass/screens/PassWindows.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/chests/screens/home/FreeChestTimer.h"
#include "game/quests/screens/QuestDisplayPrefab.h"
#include "game/shop/offers/VipSectionHelper.h"
#include "game/shop/shelves/screens/ShopController.h"
#include "game/stats/QuestActions.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/kit/RewardTrack.h"
#include "game/ui/rewards/CollectRewardsParticles.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/quests/Questing.h"
#include "tests/shop/Shopping.h"
#include "tests/support/Ads.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using namespace Questing;

namespace {

void TapAndWait(GameDriver& game, engine::SceneObject& button, double seconds = 1) {
    game.Tap(NbPlayTests::PositionOf(button));
    game.Wait(seconds);
}
void TapAndWait(GameDriver& game, const char* path, double seconds = 1) { TapAndWait(game, game.Find(path), seconds); }

QuestDisplayPrefab& TileOf(int questID) {
    for (QuestDisplayPrefab* tile : engine::SceneManager::FindAll<QuestDisplayPrefab>())
        if (tile->QuestID() == questID) return *tile;
    throw std::runtime_error("No tile shows that quest");
}

Parts PassRow(int tier) { return Parts(engine::SceneManager::FindFirst<RewardTrack>()->Row(tier - 1)); }

} // namespace

TEST(QuestScreens, TapsCollectSwapAndWatch) {
    GameDriver game(On(2027, 3, 3));
    game.StartGame();
    PassDays(game, 1);
    Ads::MakeInstant(game);
    const std::vector<ActiveQuest> daily = Held(QuestCategory::Daily);
    Quests().Tracker().Find(daily[0].questID)->Progress(daily[0].questTarget);
    game.Wait(1);
    EXPECT_EQ(game.TextOf("Banners/Quests/Badge"), "1");

    TapAndWait(game, "Banners/Quests");
    const int coins = Record().FreemiumCurrency();
    for (int tap = 0; tap < 2; ++tap) TapAndWait(game, TileOf(daily[0].questID).RedeemButton(), 0.1);
    EXPECT_EQ(Record().FreemiumCurrency(), coins + 20);
    EXPECT_EQ(Record().GetBattlePassPoints(), 2);
    EXPECT_EQ(Held(QuestCategory::Bonus).at(0).questProgress, 1);

    TapAndWait(game, Parts(*TileOf(daily[1].questID).object)["Swap"], 3);
    EXPECT_NE(Quests().Tracker().Find(daily[1].questID)->trackingID, daily[1].trackingID);
    const int ad = Held(QuestCategory::Ad).at(0).questID;
    Ads::WaitUntilReady(game);
    TapAndWait(game, TileOf(ad).RedeemButton());
    EXPECT_TRUE(Quests().CompletedQuestWithID(ad));

    TapAndWait(game, "Season/Week3");
    EXPECT_NE(NbPlayTests::FindText("More quests in 10 days"), nullptr);
}

TEST(QuestScreens, LastGoalOfChainRepeats) {
    GameDriver game;
    game.StartGame();
    Quests().AddQuestByID(434); // the last goal in the chain of victories
    const auto goal = [] {
        std::vector<ActiveQuest> goals = Held(QuestCategory::Main);
        std::erase_if(goals, [](const ActiveQuest& each) { return each.trackingID != 434; });
        return goals.at(0);
    };
    const int id = goal().questID, gems = Record().PremiumCurrency();
    for (int times = 1; times <= 2; ++times) {
        Quests().Tracker().Find(id)->Progress(goal().questTarget);
        game.Wait(1);
        TapAndWait(game, "Banners/Quests");
        TapAndWait(game, TileOf(id).RedeemButton());
        EXPECT_EQ(Record().PremiumCurrency(), gems + times * 30);
        EXPECT_EQ(Parts(*TileOf(id).object).Get<engine::Label>("Bar/Label").VisibleText(), "0 / 100");
        Shopping::Picture(game, "repeated-goal");
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
}

TEST(QuestScreens, OpenAtClaimableReward) {
    GameDriver game(On(2027, 3, 3));
    game.StartGame();
    PassDays(game, 1);
    for (const ActiveQuest& quest : Held(QuestCategory::WeekOne)) {
        Quests().Tracker().Find(quest.questID)->Progress(quest.questTarget);
        TapAndWait(game, "Banners/Quests");
        TapAndWait(game, TileOf(quest.questID).RedeemButton());
        EXPECT_FALSE(Quests().CompletedQuestWithID(quest.questID));
        while (NbModal::ModalOpen()) {
            game.PressKey(engine::Key::Escape);
            game.Wait(1);
        }
    }
    // This quest is at the end of the list, below the finished ones.
    const int bonus = Held(QuestCategory::WeekOneBonus).back().questID;
    ASSERT_TRUE(Quests().CompletedQuestWithID(bonus));
    game.Wait(1);
    TapAndWait(game, "Banners/Quests");
    TapAndWait(game, TileOf(bonus).RedeemButton());
    EXPECT_FALSE(Quests().CompletedQuestWithID(bonus));
}

TEST(QuestScreens, TellThatHeartsNoLongerCount) {
    GameDriver game(On(2027, 3, 3));
    game.StartGame();
    const std::vector<ActiveQuest> quests = Held(QuestCategory::WeekOne); // each pays 4 hearts
    for (const ActiveQuest& quest : quests) Quests().Tracker().Find(quest.questID)->AutoFinish();
    TapAndWait(game, "Banners/Quests");
    Record().SetBattlePassPoints(0, true); // begins the day's count
    for (int next = 0; const int arriving : {4, 2, 0}) {
        Record().userDataInfo.pass.battlePassPointsToday = BattlePass::PassData().dailyLimit - arriving;
        game.Wait(4); // until earlier hearts and toasts have disappeared
        TapAndWait(game, TileOf(quests.at(next++).questID).RedeemButton(), 0.5);
        EXPECT_EQ(CollectRewardsParticles::ArePlaying(), arriving > 0) << arriving;
        EXPECT_EQ(NbPlayTests::FindText("Heart Limit Reached!") != nullptr, arriving < 4) << arriving;
    }
}

TEST(PassScreens, OneTapClaimsAllAndStoreSellsPass) {
    GameDriver game(On(2027, 10, 3));
    game.StartGame();
    game.Wait(2);
    Record().SetBattlePassPoints(34, false);
    Record().SetPremiumCurrency(50);
    TapAndWait(game, "Banners/Pass", 1);
    game.PressKey(engine::Key::Escape); // has no effect while the new tier is celebrated
    game.Wait(2);
    TapAndWait(game, PassRow(2)["Lane1/Premium"]);
    EXPECT_EQ(BattlePass::ClaimableCount(), 3) << "a tap on the paid track must not claim anything";
    TapAndWait(game, PassRow(2)["Lane0/Free"]);
    EXPECT_EQ(BattlePass::ClaimableCount(), 0);
    Shopping::CloseReward(game);
    game.Wait(1);

    const int gems = Record().PremiumCurrency();
    TapAndWait(game, PassRow(4)["Unlock"]);
    NbPlayTests::ClickButtonWithText(game, "50");
    game.Wait(3);
    EXPECT_EQ(Record().GetBattlePassPoints(), 44);
    EXPECT_EQ(Record().PremiumCurrency(), gems - 50);
    EXPECT_FALSE(BattlePass::PurchaseUnlockTier());

    TapAndWait(game, "Lanes/Get");
    TapAndWait(game, "Offers/Plus/Buy", 0);
    Shopping::AnswerStore(game);
    Shopping::CloseThanks(game);
    game.Wait(4);
    EXPECT_TRUE(Record().IsBattlePassUnlocked());
    EXPECT_EQ(Record().BattlePassTier(), 14);
    EXPECT_EQ(BattlePass::ClaimableCount(), 11 + 14);
}

TEST(PassScreens, TiersAreOnlySoldWhileTheyHaveRewards) {
    GameDriver game(On(2027, 3, 3));
    game.StartGame();
    for (const auto& [tier, isSold] : {std::pair(20, true), {21, false}}) {
        Record().SetBattlePassPoints(tier * BattlePass::PassData().passTierLength, false);
        PassWindows::ShowBattlePassPurchasePopup();
        game.Wait(1);
        EXPECT_TRUE(Shopping::IsShown("Offers/Pass"));
        EXPECT_EQ(Shopping::IsShown("Offers/Plus"), isSold) << "at tier " << tier;
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
}

TEST(PassScreens, OwnedEmoteBecomesGemsEverywhere) {
    GameDriver game(On(2027, 3, 3));
    game.StartGame();
    Record().UnlockBattlePass(true);
    PlayerPrefsHandler::SetSeenPassUnlockAnim(true);
    Record().SetBattlePassPoints(50, false);
    PassWindows::lastSeenTier = 5;
    const int emote = BattlePass::PassEmote();
    const auto claimIt = [] { return Record().RequestBattlePassReward(*BattlePass::Tiers()[4].premiumReward, true); };
    const auto tile = [&] {
        game.PlayFrames(3);
        return PassRow(5).Get<engine::Label>("Lane1/Premium/Name").VisibleText();
    };
    for (const bool hasIt : {false, true}) {
        SCOPED_TRACE(hasIt);
        Record().SetUnlockedEmotes({});
        Record().userDataInfo.pass.battlePassPremiumProgress.clear();
        const TotalBattlePassRewards offered = BattlePass::TotalRewards();
        TapAndWait(game, "Banners/Pass");
        if (hasIt) Record().UnlockEmote(emote, false); // while the window is open
        const int gems = Record().PremiumCurrency(), gemsForIt = hasIt ? 25 : 0;
        EXPECT_EQ(BattlePass::TotalRewards().gems, offered.gems + gemsForIt);
        EXPECT_EQ(BattlePass::TotalRewards().emotes, hasIt ? 0 : 1);
        const std::string shown = tile();
        EXPECT_EQ(shown.starts_with("25"), hasIt) << shown;

        EXPECT_TRUE(claimIt());
        EXPECT_FALSE(claimIt());
        EXPECT_EQ(Record().PremiumCurrency(), gems + gemsForIt);
        EXPECT_EQ(Record().UnlockedEmotes(), std::vector{emote});
        EXPECT_EQ(tile(), shown) << "the tile must keep showing what the player got";
        while (NbModal::ModalOpen()) {
            game.PressKey(engine::Key::Escape);
            game.Wait(1);
        }
    }
}

TEST(PassScreens, PassKeepsItsSeasonUntilChange) {
    setenv("KORVANE_SERVER", "127.0.0.1:1#00", 1); // without the server's time, the old season lasts a day longer
    GameDriver game(On(2027, 12, 31));
    game.StartGame();
    game.Wait(2);
    Record().UnlockBattlePass(true);
    Record().SetBattlePassPoints(350, false);
    PassWindows::lastSeenTier = 35;
    const int season = Seasons::Current(), coins = Record().FreemiumCurrency();
    NbGameManager::advancingDays += 1;
    EXPECT_EQ(Seasons::MonthOf(UserData::PassSeason()), 12);
    EXPECT_TRUE(BattlePass::IsOver());
    EXPECT_FALSE(BattlePass::PurchaseUnlockTier());

    Shopping::Buy(game, BattlePass::productId);
    EXPECT_EQ(UserData::PassSeason(), season + 1);
    EXPECT_TRUE(Record().IsBattlePassUnlocked());
    EXPECT_EQ(Record().GetBattlePassPoints(), 0);
    EXPECT_EQ(Record().FreemiumCurrency(), coins + 500) << "the bank pays for five tiers";
    EXPECT_EQ(PassWindows::lastSeenTier.Get(), 0) << "the new season's first tier is celebrated";
    EXPECT_TRUE(Held(QuestCategory::WeekTwo).at(0).IsLocked());
}

TEST(PassScreens, HeartsBecomeCoinsInFullBank) {
    GameDriver game;
    game.StartGame();
    const auto arriving = [&game] {
        std::string kinds;
        for (const char* kind : {"BattlePass", "BonusBank"})
            if (engine::SceneManager::FindFirst<CollectRewardsParticles>()->object->Find(kind)->IsActiveSelf())
                kinds += kind;
        game.Wait(3);
        return kinds;
    };
    Record().SetBattlePassPoints(1, false);
    EXPECT_EQ(arriving(), "BattlePass");
    Record().UnlockBattlePass(true);
    Record().SetBattlePassPoints(310, false);
    EXPECT_EQ(arriving(), "") << "the button already says that something can be claimed";
    BattlePass::ClaimAll();
    int legendaries = 0;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        if (card->rarity == "Legendary") legendaries += card->CardCount() + !card->IsLocked();
    EXPECT_GE(legendaries, BattlePass::TotalRewards().legendaries);
    game.Wait(3);
    Record().SetBattlePassPoints(311, false);
    EXPECT_EQ(arriving(), "BonusBank");
}

TEST(PassScreens, ShopCardLeadsToPassAndReplacesOldOne) {
    GameDriver game;
    game.StartGame();
    ShopController::Open(ShopSectionType::Vip);
    game.Wait(2);
    TapAndWait(game, "Vip/PassCard");
    EXPECT_TRUE(Shopping::IsShown("Offers/Plus"));

    NbGameManager::vipEnabled = true;
    game.LoadScene("StandardMenu");
    game.Wait(1);
    game.Find("HomePage").FindDeep("FreeChest")->GetComponent<FreeChestTimer>()->ChestClick();
    game.Wait(2);
    EXPECT_EQ(StandardUIController::Instance()->CurrentPage(), StandardMenuPage::Shop) << "these chests need the pass";
    EXPECT_TRUE(Shopping::IsShown("Offers/Plus"));

    NbPrefs::SetString(VipSectionHelper::productKey, BattlePass::productId);
    NbPrefs::SetString(VipSectionHelper::endTimeKey, NbGameManager::GetUtcNow().AddDays(3).ToText());
    game.LoadScene("StandardMenu");
    game.Wait(1);
    EXPECT_TRUE(Record().IsBattlePassUnlocked());
    EXPECT_FALSE(VipSectionHelper::LoadVipInfo());
}

TEST(PassScreens, PassAndQuestsFitEveryLanguage) {
    GameDriver game(On(2027, 3, 9));
    game.StartGame();
    PassDays(game, 1);
    ScreenCheck check;
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        for (const char* layout :
             {"quests/QuestsWindow", "pass/PassWindow", "pass/PurchasePopup", "pass/NewSeasonPopup"}) {
            engine::SceneObject* window = StandardUIController::Instance()->OpenWindow(layout);
            game.Wait(1);
            check.CheckScreen(language.languageCode, window);
            engine::Destroy(window);
        }
    }
    EXPECT_TRUE(check.faults.empty()) << fmt::format("{}", fmt::join(check.faults, "\n"));
}

TEST(PassScreens, SecondTapOnRewardOpensNothing) {
    GameDriver game(On(2027, 3, 3));
    engine::Window::SetSize({1080, 1920});
    game.StartGame();
    for (const bool isPaid : {true, false}) {
        Record().UnlockBattlePass(isPaid);
        PlayerPrefsHandler::SetSeenPassUnlockAnim(true);
        Record().SetBattlePassPoints(isPaid ? 10 : 300, false);
        PassWindows::lastSeenTier = 30;
        TapAndWait(game, "Banners/Pass");
        TapAndWait(game, PassRow(isPaid ? 1 : 2)["Lane0/Free"]);
        const glm::vec2 place = game.PositionOf("Reward/Frame/Keys/Ok");
        for (const double pause : {0.25, 1.0}) {
            game.Tap(place);
            game.Wait(pause);
        }
        EXPECT_EQ(NbModal::Top()->object->name, "PassWindow(Clone)");
        game.PressKey(engine::Key::Escape);
        game.Wait(1);
    }
}
