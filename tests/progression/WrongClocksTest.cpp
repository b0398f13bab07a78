#include "engine/core/Random.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/cinema/AdCinema.h"
#include "game/core/Constants.h"
#include "game/core/NbGameManager.h"
#include "game/core/time/NetworkInfo.h"
#include "game/core/time/Seasons.h"
#include "game/pass/BattlePass.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/fields/PassFields.h"
#include "game/persistence/record/fields/TrophyFields.h"
#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/progression/chests/FreeChests.h"
#include "game/quests/QuestManager.h"
#include "game/shop/deals/DailyDeals.h"
#include "game/shop/offers/DailyEmotes.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/RunningServer.h"

#include <bitset>
#include <gtest/gtest.h>
#include <sys/mman.h>

using engine::Clock;
using engine::DateTime;

namespace {

constexpr int maxStarts = 1000;

/// All of the player's games, which are separate processes, share this.
struct Left {
    /// What the player had at the end of the last start with a reliable clock.
    int season, points, trophies;
    bool hasPass;
    /// The correct season at the time of the last pass purchase that was made with an unreliable clock.
    int paidSeason;
    std::bitset<64> quests; ///< The season's quests that are done.
    /// The season of each start with a reliable clock.
    int seasonOfStart[maxStarts];
    /// How often a suspended season continued.
    int returns;
};

struct Start {
    int number;
    DateTime day;           ///< The correct date.
    double daysOff = 0;     ///< Error of the device's clock.
    bool isBrief = false;   ///< Whether the clock is wrong only for seconds.
    bool hasServer = false; ///< Without a server, the game only knows the device's clock.
    bool isServerAway = false;
};

std::bitset<64> DoneQuests() {
    std::bitset<64> done;
    for (const ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests)
        if (quest.IsSeasonBased() && quest.complete) done.set(quest.trackingID - 300);
    return done;
}

void ExpectNothingLost(const Left& left) {
    const PassFields& pass = Player().userDataInfo.pass;
    EXPECT_EQ(pass.currentBattlePassSeason, Seasons::Current());
    EXPECT_GE(Player().IsBattlePassUnlocked(), left.paidSeason == Seasons::Current()) << "the player has paid for it";
    for (int start = 0; start < maxStarts; ++start)
        if (left.seasonOfStart[start] != 0)
            EXPECT_EQ(std::ranges::count(pass.battlePassFreeProgress, start),
                      left.seasonOfStart[start] == Seasons::Current())
                << "what start " << start << " has claimed belongs to season " << left.seasonOfStart[start];
    if (left.season != Seasons::Current()) return;
    EXPECT_GE(pass.battlePassPoints, left.points);
    EXPECT_GE(Player().TotalTrophies(), left.trophies);
    EXPECT_GE(Player().IsBattlePassUnlocked(), left.hasPass);
    EXPECT_TRUE((left.quests & ~DoneQuests()).none()) << left.quests << " were done, now " << DoneQuests();
}

void ExpectNoLongWait() {
    const DateTime now = NbGameManager::GetUtcNow();
    DailyCheckInRewardsHandler::IsDailyRewardAvailable(); // corrects the time of the last check-in
    ChestSaveContainer::CheckForDailyChestReset();
    DailyDeals::RenewIfDue();
    DailyEmotes::RenewIfDue();
    for (const auto& [wait, end] : {std::pair("check-in", DateTime{Player().LastDailyCheckInTicks()}.AddDays(1)),
                                    {"chests of the day", DateTime{ChestSaveContainer::NextDailyChestResetTicks()}},
                                    {"deals", DailyDeals::CycleEnd()},
                                    {"emotes", DailyEmotes::CycleEnd()},
                                    {"co-op", CoopEntries::NextRefresh()},
                                    {"cinema", AdCinema::NextReset()}})
        EXPECT_LE(end.SecondsSince(now), 86401) << wait;
    EXPECT_LE(FreeChests().Accrue(), Constants::hoursToOpenFree * 3600);
}

/// Makes some progress that a wrong clock could affect.
void Play(int start) {
    PassFields& pass = Player().userDataInfo.pass;
    pass.battlePassFreeProgress.push_back(start);
    if (start % 4 == 0 && !BattlePass::IsOver()) Player().UnlockBattlePass(true);
    Player().SetBattlePassPoints(pass.battlePassPoints + 7, false);
    Player().SetTotalTrophyAmount(std::max(Player().TotalTrophies(), 4000) + 50);
    for (ActiveQuest& quest : QuestManager::Instance()->Tracker().activeQuests)
        if (quest.IsSeasonBased() && !quest.complete && !quest.IsLocked()) {
            quest.AutoFinish();
            break;
        }
    QuestManager::Instance()->SaveQuests();

    if (DailyCheckInRewardsHandler::IsDailyRewardAvailable())
        DailyCheckInRewardsHandler::RequestReward(
            DailyCheckInRewardsHandler::Gifts()[*DailyCheckInRewardsHandler::NextDay()].uniqueID);
    CoopEntries::IncreaseCoopCount(-1);
    CoopEntries::RefreshIfDue();
    if (FreeChests().NumFreeChests() > 0) FreeChests().Open();
}

void PlayStart(GameDriver& game, const Start& start, Left& left) {
    SCOPED_TRACE(fmt::format("start {} on {}, {:.1f} days off{}{}", start.number, start.day.Format("%F"), start.daysOff,
                             start.isBrief ? " for seconds" : "", start.isServerAway ? ", without its server" : ""));
    game.TolerateErrors(); // checking in too often logs an error
    game.frameSeconds = 0.1;
    // A server uses real time, so the game's date is set relative to that.
    const DateTime deviceTime{Clock::SystemUtcTicks()};
    NbPrefs::SetInt("AdvancedDays", static_cast<int>(std::lround(start.day.SecondsSince(deviceTime) / 86400)));
    const auto setClock = [&](double daysOff) {
        Clock::SetForTest(deviceTime.AddDays(daysOff).ticks, Clock::SteadySeconds());
    };
    UserData::OnSeasonChanging.Subscribe(&game, [&left](int, int) { left.returns += Player().IsInSuspendedSeason(); });
    setClock(start.isBrief ? 0 : start.daysOff);
    game.StartGame();
    const bool asksServer = start.hasServer && !start.isServerAway;
    if (asksServer) {
        game.WaitUntil(&NetworkInfo::IsTimeConfirmed, 1e6, "the server's time");
        game.LoadScene("StandardMenu"); // as after a match
    }
    game.Wait(3);
    if (start.isBrief) {
        setClock(start.daysOff);
        game.Wait(10);
        setClock(0);
        game.Wait(10);
    }
    // Without the server's time, a season ends a day later.
    const bool mayWait = start.isServerAway && NbGameManager::GetUtcNow().Day() == 1;
    const bool isRight = (start.isBrief || start.daysOff == 0 || asksServer) && !mayWait;
    if (isRight) {
        EXPECT_NEAR(start.day.SecondsSince(NbGameManager::GetUtcNow()), 0, 86400);
        ExpectNothingLost(left);
        ExpectNoLongWait();
    }
    const bool hadPass = Player().IsBattlePassUnlocked();
    Play(start.number);
    game.Wait(1);
    if (!isRight) {
        if (Player().IsBattlePassUnlocked() > hadPass) left.paidSeason = Seasons::Of(start.day);
        return;
    }
    left.season = left.seasonOfStart[start.number] = Seasons::Current();
    left.points = Player().GetBattlePassPoints();
    left.trophies = Player().TotalTrophies();
    left.hasPass = Player().IsBattlePassUnlocked();
    left.quests = DoneQuests();
}

/// Plays this many starts. After a start with a correct clock, the next clock is wrong with a chance of 1 in
/// `startsToAnError`. It is days to ten years off: for seconds, for one start, or for a few starts while it shows the
/// same month. Returns how often a season came back.
int PlayStarts(int count, const std::string& server, int seed = 9, int startsToAnError = 10) {
    Left& left = *new (mmap(nullptr, sizeof(Left), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Left();
    SavedGame saved;
    engine::Random random(RepeatCount("KORVANE_SEED", seed));
    Start start{.number = 0, .day = DateTime::Of(2027, 1, 9, 12), .hasServer = !server.empty()};
    int wrongMonth = 0, wrongStartsLeft = 0;
    for (; start.number < count; ++start.number) {
        const bool wasRight = start.daysOff == 0;
        const int month = Seasons::Of(start.day.AddDays(start.daysOff));
        if (wrongStartsLeft-- <= 0 || month != wrongMonth) {
            start.daysOff = 0;
            start.isBrief = false;
            wrongStartsLeft = 0;
        }
        if (wasRight && start.number > 0 && random.Range(0, startsToAnError) == 0) {
            start.daysOff = std::exp(random.Range(std::log(2.0f), std::log(3650.0f))) * (random.Range(0, 2) * 2 - 1);
            start.isBrief = random.Range(0, 3) == 0;
            wrongStartsLeft = start.isBrief ? 0 : random.Range(0, 4);
            wrongMonth = Seasons::Of(start.day.AddDays(start.daysOff));
        }
        // The server is mostly away when the clock is wrong, since it would correct the clock.
        start.isServerAway = !server.empty() && (random.Range(0, 4) == 0) == (start.daysOff == 0);
        const std::string address = start.isServerAway ? "127.0.0.1:1" + server.substr(server.find('#')) : server;
        if (!server.empty()) setenv("KORVANE_SERVER", address.c_str(), 1);
        saved.now = Clock::SystemUtcTicks();
        saved.PlayFromFirstFrame([&](GameDriver& game) { PlayStart(game, start, left); });
        if (testing::Test::HasFailure()) break;
        start.day = start.day.AddDays(random.Range(0.1f, 5.0f));
    }
    std::cout << count << " starts until " << start.day.Format("%F") << ", " << left.returns << " returns\n";
    return left.returns;
}

} // namespace

// `KORVANE_CLOCKS` sets the number of starts.
TEST(WrongClocks, LoseNothing) {
    EXPECT_GT(PlayStarts(RepeatCount("KORVANE_CLOCKS", 12), {}), 0) << "no season has come back";
}

TEST(WrongClocks, LoseNothingIfServerIsSometimesAway) {
    const RunningServer server;
    EXPECT_GT(PlayStarts(RepeatCount("KORVANE_CLOCKS", 12), server.address), 0);
}

// `KORVANE_LIVES` sets the number of new players.
TEST(WrongClocks, LoseNothingInFirstMonth) {
    int returns = 0;
    for (int life = 0; life < RepeatCount("KORVANE_LIVES", 2) && !HasFailure(); ++life)
        returns += PlayStarts(10, {}, 102 + life, 3);
    EXPECT_GT(returns, 0);
}
