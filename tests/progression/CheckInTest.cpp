#include "engine/ui/Image.h"
#include "game/core/NbGameManager.h"
#include "game/core/Session.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/kit/ClaimMarks.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/ScreenCheck.h"

#include <gtest/gtest.h>

using CheckInRule = DailyCheckInRewardsHandler;

static bool MenuBadgeIsRed(const GameDriver& game) {
    const engine::SceneObject& badge = *game.Find("Header/More").Find("MoreNews");
    return badge.IsActive() && badge.GetComponent<engine::Image>()->GetPicture().Name() == "UI/badge";
}

TEST(CheckIn, GivesOneGiftADayAndRestartsEachSeason) {
    GameDriver game({.utcTicks = engine::DateTime::Of(2027, 3, 1, 23, 59, 30).ticks, .frameSeconds = 0.1});
    game.StartGame();
    EXPECT_TRUE(NotifiableBase::IsNotified(NotifyOption::DailyCheckIn));
    game.Wait(1);
    game.Tap("Header/More");
    game.Wait(0.5);
    game.Tap("Rows/DailyCheckIn");
    game.Wait(1);
    EXPECT_EQ(NbModal::Top()->object->GetComponents<NbModal>().size(), 1u);
    game.Tap("Day2");
    EXPECT_EQ(CheckInRule::NextDay(), 0);
    game.Tap("Day1");
    game.Wait(1);
    NbPlayTests::ClickButtonWithText(game, "Continue");
    game.Wait(1);
    game.Tap("Day2");
    EXPECT_FALSE(CheckInRule::RequestReward(2));
    EXPECT_EQ(CheckInRule::NextDay(), 1);
    EXPECT_FALSE(MenuBadgeIsRed(game));

    game.Wait(30); // midnight passes while the window is open
    EXPECT_TRUE(MenuBadgeIsRed(game));
    EXPECT_FALSE(CheckInRule::RequestReward(3));
    game.Tap("Footer/Collect");
    EXPECT_EQ(CheckInRule::NextDay(), 2);

    NbGameManager::advancingDays = -1;
    EXPECT_FALSE(CheckInRule::IsDailyRewardAvailable());
    NbGameManager::advancingDays = 2; // a missed day loses nothing
    for (int id = 3; id <= 28; ++id, ++NbGameManager::advancingDays) EXPECT_TRUE(CheckInRule::RequestReward(id)) << id;
    EXPECT_FALSE(CheckInRule::IsDailyRewardAvailable());
    NbGameManager::advancingDays = 31;
    game.LoadScene("StandardMenu");
    game.Wait(1);
    EXPECT_TRUE(CheckInRule::RequestReward(1));
}

TEST(CheckIn, AnnouncesNoGiftOfAnEndingSeason) {
    for (const auto& [today, stateOfDay2] : {std::pair{30, ClaimState::Next}, {31, ClaimState::Ahead}}) {
        GameDriver game({.utcTicks = engine::DateTime::Of(2027, 3, today).ticks});
        game.StartGame();
        EXPECT_TRUE(CheckInRule::RequestReward(1));
        StandardUIController::Instance()->OpenWindow("checkin/Window");
        game.Wait(1);
        EXPECT_EQ(game.Get<ClaimMarks>("Day2").State(), stateOfDay2) << "March " << today;
    }
}

TEST(CheckIn, OpensAtFirstStartOfDay) {
    GameDriver game;
    game.StartGame();
    StartupCheck::showsWindows = true;
    for (const auto& [isFirst, isOn] : {std::pair{true, true}, {false, true}, {true, false}}) {
        NbGameManager::settings.dailyCheckInEnabled = isOn;
        game.LoadScene("StandardMenu");
        Session::IsFirstSessionToday = isFirst;
        game.Wait(1);
        EXPECT_EQ(NbPlayTests::FindText("Check back every day for 28 days") != nullptr, isFirst && isOn);
        EXPECT_EQ(MenuBadgeIsRed(game), isOn);
    }
}

TEST(CheckIn, ContentCheckFindsMistakes) {
    GameDriver game;
    game.StartGame();
    DailyCheckInRewards list;
    for (int day = 1; day <= 29; ++day) list.rewards.push_back({"Gold", 5, "", 0, day});
    list.rewards[3] = {"Chest", 1, "GlassChest", 0, 1};
    CatalogCheck check;
    list.Check(check);
    list.Audit(check);
    EXPECT_EQ(check.mistakes.size(), 3u); // an id twice, too many days, no such chest
}

TEST(CheckIn, FitsEveryLanguage) {
    GameDriver game({.frameSeconds = 0.1});
    ScreenCheck check;
    game.StartGame();
    for (const LocalizedLanguage& language : std::vector(LocalizationManager::Languages())) {
        LocalizationManager::SetLocalizedLanguage(language.languageCode);
        game.Wait(2);
        StandardUIController::Instance()->OpenWindow("checkin/Window");
        game.Wait(1);
        check.CheckScreen(language.languageName, &game.Find("Windows"));
    }
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;
}
