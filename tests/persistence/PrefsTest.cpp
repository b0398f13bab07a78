#include "engine/platform/Prefs.h"
#include "engine/core/DateTime.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FlagFields.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

using engine::Prefs;

TEST(GamePrefs, EarlyOnesMoveToSavesAtNextStart) {
    SavedGame game;
    game.PlayFromFirstFrame([](GameDriver& played) {
        NbPrefs::SetInt("early", 5);
        EXPECT_FALSE(NbPrefs::HasKey("asked"));
        SavedGame::LoadSaves(played);
        NbPrefs::SetInt("early", 6);
        NbPrefs::SetInt("late", 7);
        NbPrefs::SetInt("asked", 8);
        NbPrefs::SetBool("forced", true, true);
        EXPECT_EQ(NbPrefs::GetInt("early"), 6);
        EXPECT_EQ(Prefs::GetInt("early"), 6);
        EXPECT_EQ(Prefs::GetInt("forced"), 1);
        EXPECT_FALSE(Prefs::Has("late") || Prefs::Has("asked"));
    });
    game.Play([](GameDriver& played) {
        EXPECT_EQ(NbPrefs::GetInt("early"), 6); // reading it copies it to the saves
        EXPECT_TRUE(Prefs::Has("early")) << "it isn't safe in the saves yet";
        played.Wait(1);
        SaveFileManager::SaveNow();
        played.Wait(1);
        EXPECT_EQ(NbPrefs::GetInt("late"), 7);
    });
    game.Play([](GameDriver&) {
        EXPECT_FALSE(Prefs::Has("early"));
        EXPECT_EQ(NbPrefs::GetInt("early"), 6);
    });
}

TEST(GamePrefs, BehaveTheSameBeforeSavesAreLoaded) {
    const auto check = [](GameDriver& played) {
        EXPECT_EQ(NbPrefs::GetInt("unknown", 7), 7);
        NbPrefs::SetIntArr("list", {3, 0, -1});
        EXPECT_EQ(NbPrefs::GetIntArr("list"), (std::vector{3, 0, -1}));
        EXPECT_EQ(NbPrefs::GetIntArr("no list", 3, 9), (std::vector{9, 9, 9}));
        EXPECT_TRUE(NbPrefs::Toggle("switch"));
        EXPECT_FALSE(NbPrefs::Toggle("switch"));

        const std::int64_t noon = engine::DateTime::Of(2025, 1, 31, 12).ticks;
        EXPECT_EQ(NbPrefs::GetDate("date", noon), noon);
        EXPECT_EQ(NbPrefs::GetDate("date", 0), noon);
        NbPrefs::SetString("date", "tomorrow");
        played.ExpectError("Error parsing saved date for key date");
        EXPECT_EQ(NbPrefs::GetDate("date", 1), 1);
        EXPECT_EQ(NbPrefs::GetString("date"), "tomorrow");

        NbPrefs::SetInt("count", 8);
        EXPECT_EQ(NbPrefs::Increment("count", 5, 0, 10), 10);
        EXPECT_EQ(NbPrefs::IncrementWrapping("count", 1, 0, 10), 1);
        EXPECT_EQ(NbPrefs::DecrementWrapping("count", 25, 0, 10), 6);
        EXPECT_EQ(NbPrefs::Increment("count", std::numeric_limits<int>::max()), std::numeric_limits<int>::max());
        EXPECT_EQ(NbPrefs::IncrementWrapping("count", 1, 4, 4), 4); // this range has only one value
        EXPECT_FLOAT_EQ(NbPrefs::Decrement("share", 0.5f, -0.25f), -0.25f);
        NbPrefs::DeleteKey("count");
        EXPECT_FALSE(NbPrefs::HasKey("count"));
    };
    SavedGame early, late;
    early.PlayFromFirstFrame(check);
    late.Play(check);
    EXPECT_EQ(NbPrefs::IntArrToStr({3, 0, -1}), "[3,0,-1]");
    EXPECT_EQ(NbPrefs::IntArrFromStr("[1,,x,4]"), (std::vector{1, 0, 0, 4}));
    EXPECT_TRUE(NbPrefs::IntArrFromStr("[]").empty());
}

TEST(GamePrefs, ProgressMovesToRecord) {
    SavedGame game;
    game.PlayFromFirstFrame([](GameDriver& played) {
        PlayerPrefsHandler::TutorialOneComplete.Set(1);
        SavedGame::LoadSaves(played);
        EXPECT_EQ(PlayerPrefsHandler::TutorialOneComplete.Get(), 1);
        TutorialProgress& progress = UserData::Instance()->userDataInfo.flags.tutorialProgress;
        progress.UpdateTutorialCompletion("tut1complete", 0);
        progress.UpdateTutorialCompletion("tut2complete", TutorialProgress::done);
        progress.UpdateTutorialCompletion("tut3complete", TutorialProgress::done);
        EXPECT_EQ(PlayerPrefsHandler::TutorialOneComplete.Get(), 0);
        EXPECT_EQ(PlayerPrefsHandler::TutorialTwoComplete.Get(), 1);
        EXPECT_EQ(PlayerPrefsHandler::TutorialThreeComplete.Get(), TutorialProgress::done);

        UserData::Instance()->userDataInfo.flags.maxCoopMode = 0;
        EXPECT_EQ(PlayerPrefsHandler::MaxCoopMode.Get(), 5);
        UserData::Instance()->userDataInfo.flags.maxCoopMode = 10;
        UserData::Instance()->userDataInfo.flags.coopModeCount = 0;
        EXPECT_EQ(PlayerPrefsHandler::CoopModeCount.Get(), 10);
        EXPECT_EQ(PlayerPrefsHandler::LastCoopModeTicks.Get(), "0");
        PlayerPrefsHandler::VersionPlayed.Set(6.1f);
        EXPECT_EQ(UserData::Instance()->userDataInfo.flags.versionPlayed, 6.1f);
        EXPECT_EQ(PlayerPrefsHandler::IsTutorialEverShown(), -1);
    });
}
