#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/Session.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CosmeticFields.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "game/persistence/record/fields/ExperienceFields.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/persistence/record/fields/SkillFields.h"
#include "game/persistence/record/fields/TrophyFields.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

using engine::DateTime;

namespace {

/// Returns the record that the game reads from a file with this content.
UserDataInfo Repaired(const std::string& json) {
    auto record = engine::FromJson<UserDataInfo>(json);
    record.Repair();
    return record;
}
} // namespace

TEST(PlayerRecord, BeginsAsGuestAndWritesNothing) {
    SavedGame game;
    game.Play([&](GameDriver& played) {
        ASSERT_TRUE(UserData::FinishedLoading());
        EXPECT_EQ(Player().Nickname().size(), 8u);
        EXPECT_TRUE(Player().Nickname().starts_with("Guest"));
        EXPECT_EQ(Player().Nickname(), Nicknames::GenerateGuestName()); // the next start generates the same name
        EXPECT_EQ(Player().FreemiumCurrency(), 100);
        EXPECT_EQ(Player().PremiumCurrency(), 30);
        EXPECT_EQ(Player().CurrentEmotes(), (std::vector{0, 1, 2, 3, 4, 5, -1, -1}));
        EXPECT_EQ(Player().UnlockedAvatars(), (std::vector{0, 1}));
        EXPECT_EQ(Player().userDataInfo.flags.maxCoopMode, 5);
        played.Wait(3);
    });
    EXPECT_FALSE(std::filesystem::exists(game.File("gde.save")));
}

TEST(PlayerRecord, SurvivesRestart) {
    SavedGame game;
    std::string before;
    game.Play([&](GameDriver& played) {
        Player().SetNickname("  Zoë <b>the $mith</b> #1 ");
        Player().AddFreemiumCurrency(23);
        Player().IncrementTrophyCount(130);
        Player().GameEnded({4, 7, 9, 12, 15}, true);
        Player().userDataInfo.experience.upgradeModifier = 1.1f;
        played.PlayFrames();
    });
    game.Play([&](GameDriver&) {
        EXPECT_EQ(Player().Nickname(), "Zo <b>the mith<b> 1");
        EXPECT_EQ(Player().FreemiumCurrency(), 123);
        EXPECT_EQ(Player().TotalTrophies(), 130);
        EXPECT_EQ(Player().Arena(), 1);
        EXPECT_EQ(Player().GetTowerTimesUsed(12, RecordCategory::ThisSeason), 1);
        EXPECT_EQ(Player().UpgradeModifier(), 1.1f);
    });
}

TEST(PlayerRecord, SurvivesCrashTogetherWithCards) {
    SavedGame game;
    const auto write = [&](const char* name) {
        Player().userDataInfo.habits.lastGameOpenInTicks = 0; // not compared: each start sets a new time
        engine::WriteFile(game.File(name), Player().GetUserDataJson() + Inventory::Instance()->GetInventoryJson() +
                                               std::to_string(NbPrefs::GetFloat("MusicVolume")));
    };
    const auto read = [&](const char* name) { return engine::ReadFile(game.File(name)).bytes; };
    game.PlayFromFirstFrame(
        [&](GameDriver& played) {
            played.StartGame();
            for (const RewardLine& reward : {RewardLine{"Card", 30, "0"}, {"Gold", 900}, {"Chest", 1, "KingChest"}})
                EXPECT_TRUE(Player().AddReward(reward, RewardSource::TrophyRoad));
            EXPECT_TRUE(Inventory::Instance()->UpgradePlayer(*Inventory::Instance()->GetPlayerInfoStatic(0)));
            Player().IncrementTrophyCount(130);
            CosmeticResources::CheckAllUnlocks(); // or the next menu might unlock something
            NbPrefs::SetFloat("MusicVolume", 0.25f);
            played.PlayFrames();
            PendingSaves::Finish();
            write("before");
        },
        SavedGame::End::Crash);
    game.PlayFromFirstFrame([&](GameDriver& played) {
        played.StartGame();
        write("after");
    });
    EXPECT_GT(read("before").size(), 5000u);
    EXPECT_EQ(read("before"), read("after"));
}

TEST(PlayerRecord, NotifiesAfterChangesAndSavesOnce) {
    SavedGame game;
    game.Play([](GameDriver& played) {
        struct Listener {
            std::vector<int> heard;
            void Coins(int now) {
                EXPECT_EQ(Player().FreemiumCurrency(), now);
                heard.push_back(now);
            }
            void Difference(int difference) { heard.push_back(difference); }
            int uploads = 0;
            void Upload(FileType) { ++uploads; }
        } listener;
        UserData::OnFreemiumChange.Subscribe(&listener, &Listener::Coins);
        UserData::OnFreemiumDiff.Subscribe(&listener, &Listener::Difference);
        FileSave::OnUploadRequested.Subscribe(&listener, &Listener::Upload);
        Player().SetFreemiumCurrency(50);
        Player().SetFreemiumCurrency(-20);
        EXPECT_EQ(listener.heard, (std::vector{50, -50, 0, -50}));
        Player().SaveUserData(false);
        played.PlayFrames(3);
        EXPECT_EQ(listener.uploads, 1);
        Player().SetCurrentEmotes({1});
        played.PlayFrames(3);
        EXPECT_EQ(listener.uploads, 2);
    });
}

TEST(PlayerRecord, RepairsInvalidValues) {
    EXPECT_EQ(Repaired(R"({"currentEmotes": [3, 1, 2, 4, 5, 0]})").cosmetics.currentEmotes,
              (std::vector{3, 1, 2, 4, 5, 0, -1, -1}));
    EXPECT_EQ(Repaired(R"({"currentEmotes": [9, 8, 7, 6, 5, 4, 3, 2, 1, 0]})").cosmetics.currentEmotes.size(), 8u);
    EXPECT_EQ(Repaired(R"({"unlockedEmotes": [0, 1, 2, 3, 9]})").cosmetics.unlockedEmotes,
              (std::vector{0, 1, 2, 3, 4, 5}));
    EXPECT_EQ(Repaired(R"({"arenaTrophies": [5, 6]})").trophies.arenaTrophies.size(), 20u);
    EXPECT_EQ(Repaired(R"({"arenaTrophies": [5, 6]})").TotalTrophies(), 11);
    EXPECT_EQ(Repaired(R"({"arena": -3, "eventTickets": -1})").trophies.arena, 0);
    const UserDataInfo perks = Repaired(R"({"selectedPerks": {"3": 7, "5": 2}, "ofAnOlderVersion": {"x": 1}})");
    EXPECT_EQ(perks.skills.selectedPerksNew, (std::vector{7, 2}));
    EXPECT_EQ(engine::ToJson(perks).find("\"selectedPerks\""), std::string::npos);
    EXPECT_TRUE(Repaired(R"({"nickname": "[]$"})").identity.nickname.starts_with("Guest"));
}

TEST(PlayerRecord, WrongValueLosesNothingElse) {
    SavedGame game;
    game.Play([](GameDriver& played) {
        played.ExpectError("for: freemiumCurrency");
        UserData::SetUserDataFromJson(
            R"({"premiumCurrency": 77, "freemiumCurrency": "many", "userRecords": {"allTimeRecords": {"victories": 5,
                "PvpTowerUsage": {"4": {"uses": [], "wins": 3}}}}, "winCount": 9})");
        EXPECT_EQ(Player().PremiumCurrency(), 77);
        EXPECT_EQ(Player().WinCount(), 9);
        EXPECT_EQ(Player().GetVictories(RecordCategory::AllTime), 5);
        EXPECT_EQ(Player().userDataInfo.counters.userRecords.allTimeRecords.PvpTowerUsage[4].wins, 3);
    });
}

TEST(PlayerRecord, AbsenceBringsEasyMatches) {
    SavedGame game;
    game.now = DateTime::Of(2026, 3, 1, 12).ticks;
    game.Play([](GameDriver&) { Player().SetWinCount(1); });
    struct Return {
        int hours;
        bool isFirstToday;
        int easyMatches;
    };
    for (const Return& each : {Return{3, false, 0}, {38, true, 0}, {39, true, 2}}) {
        game.now = DateTime{game.now}.AddHours(each.hours).ticks;
        game.Play([&](GameDriver&) {
            EXPECT_EQ(Session::IsFirstSessionToday, each.isFirstToday) << each.hours;
            EXPECT_EQ(Player().userDataInfo.counters.easyMatchupsRemaining, each.easyMatches) << each.hours;
            Player().SetWinCount(2); // also stores the time of this start
        });
    }
}
