#include "engine/platform/Files.h"
#include "engine/window/Window.h"
#include "game/challenge/CalendarIOManager.h"
#include "game/challenge/DailyChallengeController.h"
#include "game/challenge/DailyChallengeSaveInfoHandler.h"
#include "game/challenge/GameSettings.h"
#include "game/challenge/SolutionAsset.h"
#include "game/challenge/screens/CalendarScreen.h"
#include "game/challenge/screens/CellView.h"
#include "game/core/NbGameManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/device/DeviceInfo.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "services/eventlog/EventLog.h"
#include "services/notifications/Notifications.h"
#include "tests/challenge/Hosted.h"
#include "tests/persistence/SavedGame.h"

#include <csignal>
#include <regex>
#include <sys/resource.h>

namespace {

using engine::DateTime;
using Saves = DailyChallengeSaveInfoHandler;

DailyChallengeController& TheChallenge() { return DailyChallengeController::Instance(); }

std::vector<std::string> ChallengeReminderTimes() {
    std::vector<std::string> times;
    for (const services::Notice& notice : services::Notifications::Instance().Scheduled())
        if (notice.type == DailyChallengeController::DAILY_CHALLENGE_NOTIFICATION_TYPE)
            times.push_back(DateTime{notice.deliveryUtcTicks}.AddSeconds(1).ToLocal().Format("%F %H:%M"));
    return times;
}

int CountOpenDays(GameDriver& game) {
    const auto cells = game.Find("Portrait").GetComponentsInChildren<CellView>();
    return static_cast<int>(std::ranges::count_if(cells, &CellView::IsActiveCell));
}

void ExpectNoTraceOfEitherMode() {
    const std::regex trace("\\brush|_rush|RushMode|StartedRush|TimeWindowCountdown|PAUSED_TIME|CURRENT_LEVEL|"
                           "daily_challenge|DailyChallenge|ClearedDC|\"00\\d\\d?20\\d\\d\"",
                           std::regex::icase);
    std::string all = SaveFileManager::GetSaveFile(NbPrefs::SaveKey).ToJson();
    for (const auto& notice : services::Notifications::Instance().Scheduled()) all += " " + notice.type;
    for (const auto& entry : services::EventLog::Entries()) {
        all += " " + entry.name;
        for (const auto& [slot, value] : entry.values) all += " " + slot + " " + value;
    }
    std::smatch found;
    EXPECT_FALSE(std::regex_search(all, found, trace)) << found.str();
    EXPECT_FALSE(NbPrefs::HasKey("HasStartedRush"));
    EXPECT_FALSE(SaveFileManager::HasSaveFile(Saves::FileName));

    PlayerStat start; // where the challenge is enabled, its reports react to this event
    start.gameMode = "daily_challenge";
    start.SendEvent("View");
    EXPECT_FALSE(NbPrefs::HasKey("daily_challenge_played"));
}

/// Plays every day from 10 December to 18 January, always at the same local time. Only Christmas Day is missed, and
/// made up for a day later.
void PlayFortyDays(const char* zone, DateTime firstUtc) {
    SetTimeZone(zone);
    SavedGame saved;
    for (int day = 0; day < 40; ++day) {
        if (day == 15) continue;
        saved.now = firstUtc.AddDays(day).ticks;
        saved.Play(
            [&](GameDriver&) {
                TheChallenge().Init("", nullptr, false);
                EXPECT_EQ(TheChallenge().GetTodaysDate(), ChallengeDate::Of(DateTime::Of(2025, 12, 10).AddDays(day)));
                if (day == 16) {
                    TheChallenge().OnNewDateSelected({2025, 12, 25});
                    TheChallenge().OnDailyChallengeCompleted(true, false);
                    TheChallenge().CheckForTodaysDailyChallenge();
                }
                for (int twice = 0; twice < 2; ++twice) TheChallenge().OnDailyChallengeCompleted(true, false);
                EXPECT_EQ(TheChallenge().GetDailyChallengeWinStreak(), day < 15 ? day + 1 : day - 15) << day;
                EXPECT_TRUE(PendingSaves::Finish());
            },
            day % 2 == 0 ? SavedGame::End::Crash : SavedGame::End::Quit);
    }
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        using namespace CalendarIOManager;
        for (int day = 1; day <= 31; ++day) {
            EXPECT_EQ(GetDayMedal({2025, 12, day}), day >= 10) << day;
            EXPECT_EQ(GetDayMedal({2026, 1, day}), day <= 18) << day;
        }
        EXPECT_EQ(DailyChallengeController::GetCompletedDays({2025, 11, 1}), 0);
        EXPECT_EQ(Saves::Load().value().gamesCompletedTotal, 40);
        const Tournament months = InitTournament();
        EXPECT_EQ(GetMonthRankingData({2025, 12, 1}, months), (CalendarInfoData{0, 22, 31}));
        EXPECT_EQ(GetMonthRankingData({2026, 1, 1}, months), (CalendarInfoData{2, 18, 31}));
        EXPECT_EQ(GetMonthRankingData({2025, 11, 1}, months).total, -1);
        EXPECT_EQ(GetGlobalRankingData(months), (CalendarInfoData{0, 40, 62}));
    });
}

} // namespace

TEST(DailyChallenge, LeavesNoTraceForPlayers) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.frameSeconds = 0.1;
        game.StartGame();
        EXPECT_FALSE(SaveFileManager::IsMigrationRequired());
        MatchSetup::CreateOpponent(MatchType::New);
        MatchEntry::StartGame();
        game.WaitUntil(&TDCore::GameControl::IsGamePlaying, 60, "the first wave");
        game.WaitUntil([] { return !TDCore::GameControl::IsGamePlaying(); }, 900, "the end of the match");
        game.Wait(5);
        ExpectNoTraceOfEitherMode();
    });
    saved.now += engine::Clock::ticksPerDay;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        game.Wait(2);
        ExpectNoTraceOfEitherMode();
    });
}

// These play at 0:30 and at 23:30 local time, when UTC has another date.
TEST(DailyChallenge, CountsFortyDaysEastOfUtc) { PlayFortyDays("EAST-13", DateTime::Of(2025, 12, 9, 11, 30)); }
TEST(DailyChallenge, CountsFortyDaysWestOfUtc) { PlayFortyDays("WEST+8", DateTime::Of(2025, 12, 11, 7, 30)); }

TEST(DailyChallenge, KillKeepsCountAndMedalTogether) {
    SavedGame saved;
    for (int frames = 0; frames < 8; ++frames) {
        saved.Play(
            [&](GameDriver& game) {
                TheChallenge().Init("", nullptr, false);
                for (int day = 1; day <= 1 + frames * 4; ++day) {
                    TheChallenge().OnNewDateSelected({2025, 10, day});
                    TheChallenge().OnDailyChallengeCompleted(true, false);
                    SaveFileManager::SaveNow();
                    game.PlayFrames();
                    if (day == frames * 2) PendingSaves::Finish(); // the kill may come before later days are saved
                }
            },
            SavedGame::End::Crash);
        saved.Play([&](GameDriver&) {
            const int marked = DailyChallengeController::GetCompletedDays({2025, 10, 1});
            EXPECT_GE(marked, frames * 2);
            EXPECT_EQ(Saves::Load().value_or(DailyChallengeUserInfo()).gamesCompletedTotal, marked);
        });
    }
}

TEST(DailyChallenge, MovesOldFileIntoSaves) {
    SavedGame saved;
    saved.PlayFromFirstFrame(
        [](GameDriver& game) {
            const auto path = Saves::GetModifiedFilePath();
            const std::string bytes = FileCipher(FileType::Save).Encrypt(R"({"dailyChallengeWinStreak": "many",
                "gamesCompletedTotal": 7, "lastShownDailyChallengeTicks": 5,
                "savedDailyChallenges": {"202435": "b", "2024229": "a"}})");
            for (const auto& file : {path, engine::PreviousPath(path)}) engine::WriteFile(file, bytes);
            game.ExpectError("for: dailyChallengeWinStreak");
            game.StartGame();
            EXPECT_FALSE(exists(path) || exists(engine::PreviousPath(path)));
        },
        SavedGame::End::Crash);
    saved.Play([](GameDriver&) {
        TheChallenge().Init("", nullptr, true);
        EXPECT_EQ(TheChallenge().GetSavedChallenge("2024229"), "a");
        const DailyChallengeUserInfo record = Saves::Load().value();
        EXPECT_EQ(record.gamesCompletedTotal, 7);
        EXPECT_EQ(record.savedDailyChallengesWithMeta.begin()->first, "202435");
        EXPECT_FALSE(record.savedDailyChallenges);
    });
}

TEST(DailyChallenge, KeepsOldFileUntilRecordIsSaved) {
    SavedGame saved;
    saved.Play(
        [&](GameDriver& game) {
            std::signal(SIGXFSZ, SIG_IGN);
            const auto fill = [](rlim_t freeBytes) {
                const rlimit limit{freeBytes, RLIM_INFINITY};
                setrlimit(RLIMIT_FSIZE, &limit);
            };
            const std::string record = R"({"gamesCompletedTotal": 7})";
            for (const auto& path : {Saves::GetModifiedFilePath(), Saves::GetOldModifiedFilePath()}) {
                engine::WriteFile(path, FileCipher(FileType::Save).Encrypt(record));
                const bool isOldest = path == Saves::GetOldModifiedFilePath();
                const auto move = isOldest ? &Saves::LegacySupportLoad : &Saves::MigratePreSept2024Save;
                Saves::Save({});
                EXPECT_TRUE(PendingSaves::Finish());
                game.ExpectError("Save failed");
                game.ExpectError("dcdata");
                fill(20);
                EXPECT_FALSE(move());
                EXPECT_TRUE(exists(path));
                fill(RLIM_INFINITY);
                EXPECT_TRUE(move());
                EXPECT_FALSE(exists(path));
                EXPECT_EQ(Saves::Load().value().gamesCompletedTotal, 7);
            }
        },
        SavedGame::End::Crash);
}

TEST(DailyChallenge, SetsAsideUnreadableOldFile) {
    GameDriver game;
    const auto path = Saves::GetModifiedFilePath();
    engine::WriteFile(path, "not a save");
    game.ExpectError("is damaged");
    game.StartGame();
    EXPECT_FALSE(exists(path) || SaveFileManager::IsMigrationRequired() || Saves::Load());
    int kept = 0;
    for (const auto& file : std::filesystem::directory_iterator(path.parent_path()))
        kept += engine::ReadFile(file).bytes == "not a save";
    EXPECT_EQ(kept, 1);
}

TEST(DailyChallenge, IsPlayedFromCalendar) {
    SetTimeZone("UTC0");
    HostedGame game; // begins on Saturday, 22 November 2025, at 21:20
    CalendarIOManager::SaveMonthRanking({2025, 11, 1}, {1, 1, 0, 1, 1, 1});
    game.Open("DailyChallenge");
    EXPECT_EQ(game.TextOf("Month/MonthName"), "November 2025");
    EXPECT_EQ(CountOpenDays(game), 22);
    EXPECT_TRUE(game.TextOf("Reset/Time").starts_with("02:39:"));
    EXPECT_EQ(ChallengeReminderTimes(), std::vector<std::string>{"2025-11-23 21:00"});
    game.CheckScreen("calendar");

    game.Touch("Month/Previous");
    EXPECT_EQ(CountOpenDays(game), 31);
    game.Touch("Month/Next");
    game.Touch("Days/Cell25");
    game.Touch("Side/Play");
    EXPECT_EQ(engine::SceneManager::FindObject("Portrait"), nullptr);
    EXPECT_EQ(game.TextOf("Day/Date"), "Nov. 20 / Streak 0");
    game.Touch("Day/Progress");
    game.Type("half");
    game.Touch("Edit/Store");
    EXPECT_EQ(TheChallenge().GetSavedChallenge("20251120"), "half");
    game.CheckScreen("challenge-day");
    game.Touch("Edit/Clear");
    EXPECT_EQ(TheChallenge().GetSavedChallenge("20251120"), "");
    for (int twice = 0; twice < 2; ++twice) game.Touch("Day/Complete");
    EXPECT_EQ(game.TextOf("Day/Date"), "Nov. 20 / Streak 1");
    ASSERT_EQ(game.Sent("Level Complete").size(), 1u);
    EXPECT_EQ(game.Sent("Level Complete")[0].Parameters().back().second, "0001");
    EXPECT_EQ(game.Sent("daily_challenge_played").size(), 1u);
    EXPECT_TRUE(game.Sent("daily_challenge_won").empty());
    for (const char* endState : {"Failed", "win", "win"}) {
        PlayerStat end;
        end.gameMode = "daily_challenge";
        end.endState = endState;
        end.SendEvent("Level Complete");
        EXPECT_EQ(game.Sent("daily_challenge_won").size(), endState == std::string("win") ? 1u : 0u);
    }

    game.Touch("Tabs/TournamentTab");
    EXPECT_EQ(game.TextOf("Tournament/Headline"), "NOVEMBER, 20");
    game.CheckScreen("challenge-results");
    game.Touch("Tabs/RanksTab");
    for (const char* typed : {"Abc12", " x"}) {
        game.Touch("Ranks/Name");
        game.Type(typed);
        game.Touch("Ranks/SaveName");
        EXPECT_EQ(NbPrefs::GetString("Name"), "Abc12");
    }
    EXPECT_EQ(game.TextOf("Month/Next"), "4 more to the next rank");
    EXPECT_EQ(game.TextOf("Overall/Bar"), "6/61");
    game.CheckScreen("challenge-ranks");
    game.Touch("Tabs/CollectionTab");
    EXPECT_EQ(game.TextOf("Collection/Months"), "JUN 2025");
    game.CheckScreen("challenge-medals");

    NbGameManager::advancingDays = 1;
    NbPlayTests::ClickButtonWithText(game, "Return to Calendar");
    game.Wait(0.6);
    EXPECT_EQ(CountOpenDays(game), 23);
    EXPECT_EQ(game.TextOf("Side/Progress/Label"), "6/30");
    EXPECT_EQ(ChallengeReminderTimes().size(), 1u);
    game.Touch("Days/Cell25");
    game.Touch("Side/Check");
    EXPECT_EQ(game.TextOf("Day/State"), "Solved");

    NbGameManager::advancingDays = -3; // setting the clock back doesn't extend the streak
    game.Touch("Leave/DailyCheck");
    game.Touch("Day/Complete");
    EXPECT_EQ(game.TextOf("Day/Date"), "Nov. 19 / Streak 1");
    EXPECT_EQ(CalendarIOManager::GetDayMedal({2025, 11, 19}), 1);
}

TEST(DailyChallenge, ShowsNewYearAndRotatesOnTablet) {
    SetTimeZone("EAST-13");
    HostedGame game;
    NbGameManager::advancingDays = 39; // 31 December in UTC
    game.Open("DailyChallenge");
    EXPECT_EQ(game.TextOf("Month/MonthName"), "January 2026");
    EXPECT_EQ(CountOpenDays(game), 1);

    engine::Window::SetSize({1600, 1000});
    game.Wait(0.2);
    EXPECT_NE(engine::SceneManager::FindObject("Screen/Portrait"), nullptr) << "phones stay upright";
    DeviceInfo::dotsPerInch = 100;
    game.Wait(0.2);
    game.Touch("Landscape/Calendar/Month/Previous");
    EXPECT_EQ(game.TextOf("Month/MonthName"), "December 2025");
    game.CheckScreen("calendar-lying");

    game.PressKey(engine::Key::Escape);
    game.PlayFrames(2);
    EXPECT_EQ(engine::SceneManager::FindObject("Landscape"), nullptr);
}

TEST(DailyChallenge, HostCanChangeCalendar) {
    SetTimeZone("UTC0");
    HostedGame game;
    CalendarIOManager::MonthRanking october{};
    october[30] = 1;
    CalendarIOManager::SaveMonthRanking({2025, 10, 1}, october);
    game.Open("DailyChallenge");
    auto& calendar = game.Get<CalendarScreen>("ChallengeCalendar(Clone)/Screen");
    calendar.showPrevMonth = calendar.showNextMonth = true;
    calendar.useSolvedSprite = false;
    calendar.SetDateBGImage(engine::Picture("UI/slot_empty"));
    calendar.UpdateCellColors(engine::Color(0.5f, 1, 0.5f, 1), engine::Color(1, 0.5f, 0.5f, 1));
    calendar.UpdatePlayButtonText("txtChallengeReplay");
    EXPECT_EQ(game.TextOf("Portrait/Calendar/Side/Play"), "Replay");
    const auto cells = game.Find("Portrait").GetComponentsInChildren<CellView>();
    EXPECT_EQ(cells.at(4)->GetDate(), 30) << "October's last Thursday";
    EXPECT_FALSE(cells.at(4)->object->Find("Done")->IsActive());
    EXPECT_TRUE(cells.at(5)->object->Find("Done")->IsActive());
    EXPECT_EQ(cells.at(41)->GetDate(), 6);
    EXPECT_EQ(CountOpenDays(game), 22);
    game.CheckScreen("calendar-neighbours");

    const auto own = engine::SceneObject::Create("OwnPlay");
    calendar.playButton = own;
    game.Touch("Days/Cell25");
    EXPECT_TRUE(own->IsActive());
    CalendarIOManager::SaveMonthRanking({2025, 11, 1}, {1});
    calendar.RefreshCalendar();
    game.Touch("Days/Cell6");
    EXPECT_FALSE(own->IsActive());

    engine::Clock::AdvanceForTest(DateTime::Of(2025, 11, 22, 23, 59, 58).SecondsSince(NbGameManager::GetUtcNow()));
    std::set<std::string> shown;
    for (int frame = 0; frame < 100; ++frame, game.PlayFrames()) shown.insert(game.TextOf("Reset/Time"));
    for (const char* time : {"00:00:01", "00:00:00", "23:59:59"}) EXPECT_TRUE(shown.contains(time)) << time;

    calendar.CloseDelayed(1);
    game.Wait(0.8);
    EXPECT_NE(engine::SceneManager::FindObject("Portrait"), nullptr);
    game.Wait(0.4);
    EXPECT_EQ(engine::SceneManager::FindObject("Portrait"), nullptr);
}

TEST(DailyChallenge, FitsInEveryLanguage) {
    SetTimeZone("UTC0");
    HostedGame game;
    for (const std::string language : {"DE", "HI", "ZH"}) {
        LocalizationManager::SetLocalizedLanguage(language);
        game.Wait(2);
        game.Open("DailyChallenge");
        game.CheckScreen("calendar-" + language);
        game.Touch("Side/Play");
        game.Touch("Tabs/TournamentTab");
        game.CheckScreen("challenge-results-" + language);
        game.Touch("Tabs/RanksTab");
        game.CheckScreen("challenge-ranks-" + language);
        game.Touch("Tabs/CollectionTab");
        game.CheckScreen("challenge-medals-" + language);
        game.PressKey(engine::Key::Escape);
        game.Wait(0.6);
    }
}

TEST(DailyChallenge, TestersCanUseDeviceDate) {
    SetTimeZone("EAST-13");
    HostedGame game; // 23 November there, 22 November in UTC
    game.Open("DailyChallenge");
    EXPECT_EQ(TheChallenge().GetCurrentDailyChallengeDate(), (ChallengeDate{2025, 11, 23}));
    EXPECT_EQ(ChallengeReminderTimes(), std::vector<std::string>{"2025-11-24 10:00"})
        << "the player plays in the morning";
    SROptions::Set("ChallengeUsesSystemTime", true);
    NbGameManager::advancingDays = 3;
    TheChallenge().CheckForTodaysDailyChallenge();
    EXPECT_EQ(TheChallenge().GetCurrentDailyChallengeDate(), (ChallengeDate{2025, 11, 25}));
    game.Get<CalendarScreen>("ChallengeCalendar(Clone)/Screen").RefreshCalendar();
    EXPECT_EQ(CountOpenDays(game), 23) << "the calendar follows the device's clock";
}

TEST(DailyChallenge, KeepsProgressOfTenDays) {
    GameDriver game;
    DailyChallengeUserInfo record;
    const auto add = [&](int day, bool evicts) {
        record.AddOrUpdate(std::to_string(day), "", "text", evicts);
        game.PlayFrames();
    };
    for (int day = 1; day <= 10; ++day) add(day, true);
    record.UpdateTime("1");
    add(3, true);
    EXPECT_TRUE(record.ContainsDate("2"));
    add(11, true);
    EXPECT_TRUE(record.ContainsDate("1") && !record.ContainsDate("2"));
    add(12, false);
    EXPECT_EQ(record.savedDailyChallengesWithMeta.size(), 11u);
    record.CleanUpOldSavedFiles();
    EXPECT_TRUE(!record.ContainsDate("1") && record.ContainsDate("3"));
}

TEST(DailyChallenge, KeepsKeysOfStoredDays) {
    const std::pair<ChallengeDate, const char*> cases[] = {{{2024, 3, 5}, "202435 05032024 04032024"},
                                                           {{2024, 11, 1}, "20241101 01112024 00112024"},
                                                           {{2025, 9, 9}, "20250909 992025 0892025"},
                                                           {{2025, 10, 10}, "20251010 10102025 9102025"}};
    for (const auto& [date, keys] : cases)
        EXPECT_EQ(date.FormatAsSaveKey() + " " + date.FormatAsMappingKey() + " " + date.FormatAsMedalKey(), keys);
}

TEST(DailyChallenge, RejectsWrongSettings) {
    for (const GameSettings& wrong : {GameSettings{29, 2, 2025, {5}}, GameSettings{1, 1, 2025, {5, 5}}}) {
        CatalogCheck check;
        wrong.Check(check);
        EXPECT_EQ(check.mistakes.size(), 1u);
    }
    EXPECT_EQ(SolutionAsset::FromText("deal\r\nmoves\nrest").Get(),
              (std::pair<std::string, std::string>("deal", "moves")));
    EXPECT_FALSE(SolutionAsset::FromText("").Get());
}
