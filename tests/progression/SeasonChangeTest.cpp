/*
 * Plays the game across month ends and checks what a season's end does to trophies, the pass, the
 * trophy road and the windows in the menu. Most tests turn the clock with MoveClockTo, let the
 * menu or CheckSeasonEnd notice the new month, and count the farewells with CloseAllWindows. Where
 * trophies are checked, they are first set above 4000, as a reset to 4000 wouldn't show otherwise.
 * The last test runs the game in child processes that are killed at a random flush, and
 * recalculates the coins from the saved record at the next start.
 */
#include "engine/core/Random.h"
#include "game/app/boot/StartUp.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Seasons.h"
#include "game/pass/BattlePass.h"
#include "game/pass/SeasonCheck.h"
#include "game/pass/catalog/BattlePassCatalog.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/progression/road/ArenaRoadData.h"
#include "game/progression/seasons/screens/TrophyResetPopup.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/Career.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>

using engine::DateTime;

namespace {

const DateTime lastOfNovember = DateTime::Of(2027, 11, 30, 12);
// 31 days lead to 31 December, 31 more to 31 January, 29 to 29 February 2028 and one to 1 March.
// The default step of 23 days divides 92, so the loops visit 30 November, 23 December, 15 January,
// 7 February and 1 March, each in a new month.
constexpr int daysToMarch = 92;

// Advances by the distance from the game's current time, so the seconds that a test has already
// waited don't add up.
void MoveClockTo(DateTime time) { engine::Clock::AdvanceForTest(time.SecondsSince(NbGameManager::GetUtcNow())); }

/// Closes all windows, and returns how many of them announced the end of a season.
int CloseAllWindows(GameDriver& game) {
    constexpr double longestPause = 3; // a match's rewards fly in first
    int farewells = 0;
    // Waits before each look, the first one too, because a window may open only after the previous
    // one has closed or the rewards have landed.
    for (game.Wait(longestPause); NbModal::ModalOpen(); game.Wait(longestPause)) {
        farewells += NbModal::Top()->GetComponent<TrophyResetPopup>() != nullptr;
        game.PressKey(engine::Key::Escape);
        if (NbModal::ModalOpen() && NbModal::Top()->GetComponent<NbWindow>() == nullptr)
            game.Tap({270, 480}); // taps through a chest
    }
    return farewells;
}

/// Starts in the menu, wins a match, and opens the trophy road. `before` is the day of the previous match.
void PlayADayOfTheSeason(GameDriver& game, DateTime today, DateTime before) {
    SCOPED_TRACE(today.ToText());
    int farewells = CloseAllWindows(game);
    Career::WinAMatch(game);
    farewells += CloseAllWindows(game);
    // On the first day `before` equals `today`, so no farewell is expected.
    const bool isNewMonth = today.Month() != before.Month();
    EXPECT_EQ(farewells, isNewMonth);
    // The day before left 4500 trophies. A reset to 4000 plus one win stays below 4200, while 4500
    // without a reset stays above it.
    EXPECT_EQ(Player().TotalTrophies() < 4200, isNewMonth);
    Player().SetTotalTrophyAmount(4500);

    StandardUIController::Instance()->OpenWindow("road/ArenaRoad");
    game.Wait(1);
    // The first of the next month. For December, 12 / 12 adds a year and 12 % 12 + 1 gives
    // January; for November, 11 / 12 adds nothing and the month becomes 12.
    const DateTime end = DateTime::Of(today.Year() + today.Month() / 12, today.Month() % 12 + 1, 1);
    // Days are cut off, not rounded. From noon on 23 December, 8.5 days remain, and the few
    // minutes played turn the half day into 11 hours: "8d 11h". On 30 November no full day
    // remains, so the text has hours and minutes, and the prefix "11h 5" accepts 50 to 59 minutes.
    const int days = static_cast<int>(end.SecondsSince(today) / 86400);
    const std::string left = days > 0 ? fmt::format("{}d 11h", days) : "11h 5";
    EXPECT_TRUE(game.TextOf("Banner/Reset/Time").starts_with("Season ends in " + left))
        << game.TextOf("Banner/Reset/Time");
}

void StartWithWindows(GameDriver& game) {
    game.frameSeconds = 0.2;
    game.StartGame();
    StartupCheck::showsWindows = true;
}

} // namespace

// Plays from 30 November to 1 March of a leap year. Set `KORVANE_DAYS_APART=1` to play every day.
TEST(SeasonChange, HappensWhileGameStaysOpen) {
    GameDriver game({.utcTicks = lastOfNovember.ticks});
    StartWithWindows(game);
    Player().SetTotalTrophyAmount(4500);
    const int apart = RepeatCount("KORVANE_DAYS_APART", 23);
    for (int day = 0; day <= daysToMarch; day += apart) {
        MoveClockTo(lastOfNovember.AddDays(day));
        PlayADayOfTheSeason(game, lastOfNovember.AddDays(day), lastOfNovember.AddDays(std::max(0, day - apart)));
    }
}

TEST(SeasonChange, HappensWithDailyStarts) {
    SavedGame saved;
    const int apart = RepeatCount("KORVANE_DAYS_APART", 23);
    for (int day = 0; day <= daysToMarch; day += apart) {
        saved.now = lastOfNovember.AddDays(day).ticks;
        saved.PlayFromFirstFrame([&](GameDriver& game) {
            StartWithWindows(game);
            // Only the first start sets the trophies. Later starts must find the 4500 that the
            // previous day left in the save.
            if (day == 0) Player().SetTotalTrophyAmount(4500);
            PlayADayOfTheSeason(game, {saved.now}, lastOfNovember.AddDays(std::max(0, day - apart)));
        });
    }
}

TEST(SeasonChange, HappensInOpenMenu) {
    // One minute before midnight, so that the wait of 90 seconds crosses the month's end while the
    // menu is open and no scene is loaded.
    GameDriver game({.utcTicks = DateTime::Of(2027, 11, 30, 23, 59).ticks});
    StartWithWindows(game);
    EXPECT_EQ(CloseAllWindows(game), 0);
    EXPECT_FALSE(BattlePass::IsOnSale());
    Player().SetTotalTrophyAmount(4500);
    game.Wait(90);
    EXPECT_EQ(CloseAllWindows(game), 1);
    EXPECT_EQ(Player().TotalTrophies(), 4000);
}

TEST(SeasonChange, ResetsDailyPassLimit) {
    GameDriver game({.utcTicks = lastOfNovember.ticks});
    StartWithWindows(game);
    CloseAllWindows(game);
    Player().SetBattlePassPoints(1'000'000, true);
    ASSERT_TRUE(Player().HasHitBattlePassDailyLimit());
    Player().SetTotalTrophyAmount(4500);
    MoveClockTo(lastOfNovember.AddDays(1));
    // Called directly instead of through the menu, so no window has shown the new season yet and
    // UnseenNewSeason still has it.
    SeasonCheck::CheckSeasonEnd();
    EXPECT_EQ(SeasonCheck::UnseenNewSeason()->newTrophy, Player().TotalTrophies());
    // The limit was hit the day before, yet these 5 points must count in full, and nothing of the
    // old million may remain.
    Player().SetBattlePassPoints(5, true);
    EXPECT_EQ(Player().GetBattlePassPoints(), 5);
}

TEST(SeasonChange, HappensOnceAfterLongAbsence) {
    GameDriver game({.utcTicks = lastOfNovember.ticks});
    StartWithWindows(game);
    CloseAllWindows(game);
    // From 30 November, 100 days lead past four month ends, but only one farewell may appear. The
    // row with 0 days shows that loading the menu doesn't end a season by itself: the 5200
    // trophies stay.
    for (const auto& [days, changes] : {std::pair{100, 1}, {0, 0}, {20, 1}}) {
        Player().SetTotalTrophyAmount(5200);
        NbGameManager::advancingDays = days;
        game.LoadScene("StandardMenu");
        EXPECT_EQ(CloseAllWindows(game), changes) << days;
        EXPECT_EQ(Player().TotalTrophies(), changes > 0 ? 4000 : 5200) << days;
    }
}

// If the device's clock is some hours ahead, the player mustn't lose the season's last gift and the pass's last day.
TEST(SeasonChange, WaitsADayWithoutServerTime) {
    // Set before the game is created. The variable belongs to the whole process, so the test
    // removes it at its end, or later tests would inherit it.
    setenv("KORVANE_SERVER", "127.0.0.1:1#00", 1);
    GameDriver game({.utcTicks = lastOfNovember.ticks});
    StartWithWindows(game);
    CloseAllWindows(game);
    Player().UnlockBattlePass(true);
    // The first date is 11 hours after the season's end, within the day of grace: no farewell, and
    // the pass stays. The second is 25 hours after it: one farewell, and the pass is gone.
    for (const auto& [date, hasPass] :
         {std::pair{DateTime::Of(2027, 12, 1, 11), true}, {DateTime::Of(2027, 12, 2, 1), false}}) {
        MoveClockTo(date);
        game.LoadScene("StandardMenu");
        EXPECT_EQ(CloseAllWindows(game), !hasPass);
        EXPECT_EQ(Player().IsBattlePassUnlocked(), hasPass) << date.ToText();
    }
    unsetenv("KORVANE_SERVER");
}

// Every month the player checks in, fills the pass's bank, and claims a reward that returns each season. Whenever the
// game is killed, the player's goods must match the claims in their record. `KORVANE_KILLS` sets the number of kills.
TEST(SeasonChange, PaysOnceDespiteKills) {
    // The coins of the first check-in, and the ID of the trophy road's coins at 5650 trophies.
    constexpr int firstGift = 100, highGold = 41;
    const int firstSeason = Seasons::Of(lastOfNovember), kills = RepeatCount("KORVANE_KILLS", 8);
    const auto goToSeason = [&](int season) {
        // Counts months from January 2027, starting at 0. The first season gives 10, which is
        // November 2027; two seasons later, 12 gives 2027 + 1 and month 1, January 2028.
        const int months = 10 + season - firstSeason;
        MoveClockTo(DateTime::Of(2027 + months / 12, months % 12 + 1, months == 10 ? 30 : 15, 13));
    };
    SavedGame saved;
    saved.now = lastOfNovember.ticks;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        SeasonCheck::CheckSeasonEnd();
        // From zero, the balance follows from the claims alone, which is what each later start
        // checks.
        Player().SetFreemiumCurrency(0);
    });
    const ForgetfulDisk disk(saved.File(""));
    engine::Random random(RepeatCount("KORVANE_SEED", 3));
    int inTheMiddle = 0;
    for (int kill = 0; kill <= kills; ++kill) { // the last start only checks
        // Drawn in the parent, since a draw in the child process wouldn't advance the parent's
        // generator, and the kills would all come at the same flush.
        const int flush = random.Range(1, 90);
        const pid_t process = saved.Start([&](GameDriver& game) {
            game.frameSeconds = 0.2;
            game.LoadScene("_preload");
            game.WaitUntil([] { return UserData::FinishedLoading() && AssetManager::AssetBundlesReady(); }, 30);
            engine::Destroy(engine::SceneManager::FindFirst<StartUp>()); // the menu would only cost time
            // A reference, so it follows the record when CheckSeasonEnd starts a new season, and
            // `season + 1` below is the next month in each round. `ended`, in contrast, keeps its
            // value from the start.
            const int& season = Player().userDataInfo.pass.currentBattlePassSeason;
            goToSeason(season);
            const TrophyRewardInfo reward =
                *std::ranges::find(TrophyRewardCatalog::Current().rewards, highGold, &TrophyRewardInfo::uniqueID);
            const int bank = UserData::SeasonPass().data.maxBonusCoins, ended = season - firstSeason;
            EXPECT_GT(bank, 0);
            const bool hasGift = Player().HasReceivedCheckInReward(1), hasReward = Player().HasReceivedReward(highGold);
            // Each ended season must have paid its bank, gift and reward once; the current one
            // pays only what its record marks as claimed. With two seasons ended and only the gift
            // claimed since, that is 2 banks, 3 gifts and 2 rewards.
            EXPECT_EQ(Player().FreemiumCurrency(),
                      ended * bank + (ended + hasGift) * firstGift + (ended + hasReward) * reward.amount);
            // Trophies and pass are changed in the same commit and reset together, so a kill may
            // leave both or neither.
            EXPECT_EQ(Player().TotalTrophies() > 4000, Player().IsBattlePassUnlocked());
            // Returning avoids the SIGKILL that the parent expects, which is how a failure in the
            // child reaches the test.
            if (testing::Test::HasFailure()) return;
            if (kill == kills) raise(SIGKILL);
            // Armed only after the checks, so that loading the record isn't cut short.
            ForgetfulDisk::KillBeforeFlush(flush);
            // Each step is committed before the next begins. A failed assertion leaves only this
            // lambda, not the loop around it.
            const auto commit = [&] {
                game.PlayFrames();
                ASSERT_TRUE(PendingSaves::Finish());
            };
            for (int month = 0; month < 20; ++month) { // the game is killed long before the last month
                Player().RequestDailyCheckInReward({"Gold", firstGift, "", 0, 1});
                commit();
                Player().SetTotalTrophyAmount(reward.trophy);
                Player().UnlockBattlePass(true);
                Player().userDataInfo.pass.battlePassPoints = 1'000'000;
                commit();
                // The road is built with this one reward, so ClaimAll can't add coins that the
                // balance check doesn't know.
                ArenaRoadData({reward}, ArenaCatalog::Current()).ClaimAll();
                commit();
                goToSeason(season + 1);
                SeasonCheck::CheckSeasonEnd();
                commit();
            }
        });
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "start " << kill << " failed, see above";
        // A journal that is still there means that the kill interrupted a commit.
        inTheMiddle += std::filesystem::exists(saved.File("journal"));
    }
    saved.Play([&](GameDriver&) {
        const int changes = Player().userDataInfo.pass.currentBattlePassSeason - firstSeason;
        std::cout << kills << " ends, " << inTheMiddle << " in the middle of a commit, " << changes << " seasons\n";
        // Guards against kills that come so early that hardly a season ends. With 8 kills, at
        // least 3 seasons must have changed.
        EXPECT_GT(changes, kills / 4) << "too few seasons have changed";
    });
}
