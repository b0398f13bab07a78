#include "engine/ui/RectTransform.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/shop/support/SupportChestHelper.h"
#include "game/ui/framework/NbModal.h"
#include "tests/support/Ads.h"
#include "tests/support/NbPlayTests.h"

#include <gtest/gtest.h>

TEST(SupportChest, ComesOnlyAfterLostDuels) {
    using enum MatchResult;
    using Consolation = SupportChestHelper::Consolation;
    GameDriver game;
    game.StartGame();
    const struct {
        int trophies;
        MatchResult result;
        MatchType type;
        bool isCustom;
        Consolation consolation;
        bool isDefeat;
    } matches[] = {{200, Lose, MatchType::New, false, Consolation::Tips, true},
                   {201, Lose, MatchType::New, false, Consolation::Chest, true},
                   {350, Lose, MatchType::Coop, false, Consolation::None, false},
                   {350, Lose, MatchType::Multiplayer, true, Consolation::None, true},
                   {350, Win, MatchType::Multiplayer, true, Consolation::None, false},
                   {350, Draw, MatchType::New, false, Consolation::None, false},
                   {350, Lose, MatchType::Multiplayer, false, Consolation::Chest, true}};
    for (const auto& match : matches) {
        SCOPED_TRACE(&match - matches);
        UserData::Instance()->SetTotalTrophyAmount(match.trophies);
        SupportChestHelper::SetLastMatchData(match.result, match.type, match.isCustom);
        EXPECT_EQ(SupportChestHelper::TakeConsolation(), match.consolation);
        EXPECT_NE(SupportChestHelper::TakeConsolation(), Consolation::Chest); // as when the menu opens again
        EXPECT_EQ(SupportChestHelper::HasJustLost(), match.isDefeat);
    }

    GameController::match.type = MatchType::New;
    TDCore::onGameOverE(Lose);
    TDCore::onGameOverE(Draw); // the next match
    EXPECT_EQ(SupportChestHelper::TakeConsolation(), Consolation::None);
}

TEST(SupportChest, WatchedAdPaysAfterMenuHasClosed) {
    GameDriver game;
    game.StartGame();
    StartupCheck::showsWindows = true;
    UserData::Instance()->SetTotalTrophyAmount(350);
    Ads::WaitUntilReady(game);
    GameController::match.type = MatchType::New;
    TDCore::onGameOverE(MatchResult::Lose);
    game.LoadScene("StandardMenu");
    game.Wait(1);
    ASSERT_NE(NbPlayTests::FindText("Enjoy this Free Gift!"), nullptr);
    EXPECT_EQ(NbPlayTests::FindText("Welcome Offer"), nullptr) << "nobody is sold anything right after a loss";

    const int coins = UserData::Instance()->FreemiumCurrency();
    NbPlayTests::ClickButtonWithText(game, "Open Now");
    game.LoadScene("StandardMenu");
    game.Wait(1);
    EXPECT_EQ(NbPlayTests::FindText("Enjoy this Free Gift!"), nullptr);
    EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), coins);
    Ads::Watch(game);
    EXPECT_GT(UserData::Instance()->FreemiumCurrency(), coins);
}

TEST(SupportChest, TipsBeginWithDifferentOneEachTime) {
    GameDriver game;
    game.StartGame();
    StartupCheck::showsWindows = true;
    for (const char* tip : {"Spend", "Merge", "Upgrade"}) {
        SupportChestHelper::shownTipsWindow = false; // as after a restart
        SupportChestHelper::SetLastMatchData(MatchResult::Lose, MatchType::New, false);
        game.LoadScene("StandardMenu");
        game.Wait(1);
        const float middle = game.PositionOf("TipsWindow(Clone)/Frame/Tips").x;
        EXPECT_NEAR(engine::RectTransform::Of(game.Find(tip)).ScreenRect().Center().x, middle, 2) << tip;
    }
}
