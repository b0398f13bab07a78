#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/platform/Files.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/saves/LocalBackend.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/ui/popups/NativeDialog.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/resource.h>

namespace fs = std::filesystem;
using Kind = SaveProblem::Kind;

namespace {

/// Sets several things that the player owns to this number, so that a mixture of two saves is noticed.
void Own(int number) {
    Player().SetFreemiumCurrency(number);
    Player().SetWinCount(number);
    Player().userDataInfo.purchases.purchasedIapItems.assign(50, std::to_string(number));
    FileSave::Save(FileType::Inventory, fmt::format("[{}]", number));
    NbPrefs::SetInt("owned", number);
}

int Owned() {
    const int number = Player().FreemiumCurrency();
    EXPECT_EQ(Player().WinCount(), number);
    EXPECT_EQ(Player().PurchasedIapItems(), std::vector<std::string>(50, std::to_string(number)));
    const std::string cards = FileLoad::LoadString(FileType::Inventory).value_or("[0]");
    EXPECT_GE(engine::FromJson<std::vector<int>>(cards).at(0), number) << "the record is newer than the cards";
    return number;
}

/// Keeps files from growing beyond this size from now on, as a full disk does.
void AllowBytes(rlim_t most) {
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit limit{most, RLIM_INFINITY};
    ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
}

std::vector<fs::path> FilesBeside(const fs::path& path, const std::string& namePart) {
    std::vector<fs::path> found;
    for (const auto& each : fs::directory_iterator(path.parent_path()))
        if (each.path().filename().string().find(namePart) != std::string::npos) found.push_back(each.path());
    return found;
}

} // namespace

TEST(Survival, ProgressIsWholeAfterEveryKill) {
    struct Progress {
        std::atomic<int> begun, safe, runs;
    };
    void* shared = mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Progress& progress = *new (shared) Progress{};

    SavedGame game;
    game.Play([](GameDriver&) { Own(0); });
    const int kills = RepeatCount("KORVANE_KILLS", 120);
    engine::Random random(7);
    for (int kill = 0; kill < kills && !HasFailure(); ++kill) {
        const auto play = [&](GameDriver& played) {
            SavedGame::NoteStep(); // some games are killed while they load
            SavedGame::LoadSaves(played);
            const int found = Owned(), foundInPrefs = NbPrefs::GetInt("owned");
            for (const int number : {found, foundInPrefs}) {
                EXPECT_GE(number, progress.safe);
                EXPECT_LE(number, progress.begun);
            }
            if (testing::Test::HasFailure()) return;
            ++progress.runs;
            while (true) {
                Own(++progress.begun);
                SavedGame::NoteStep();
                played.PlayFrames(2);
                if (progress.begun % 3 != 0) continue;
                PendingSaves::Finish();
                progress.safe = progress.begun.load();
            }
        };
        game.PlayUntilKilled(play, random.Range(1, 9));
    }
    EXPECT_GT(progress.runs, kills / 2) << "too few games lived long enough to save";
    EXPECT_TRUE(FilesBeside(game.File("gde.save"), "damaged").empty());
}

TEST(Survival, FullDiskLosesNothingOnceFreed) {
    SavedGame game;
    game.Play([](GameDriver&) { Own(1); });
    game.Play(
        [&](GameDriver& played) {
            AllowBytes(20);
            for (const char* file : {"players.save", "gde.save", "PrefData", "meta"}) played.ExpectError(file);
            played.ExpectError("Save failed");
            Own(2);
            EXPECT_FALSE(PendingSaves::Finish());
            EXPECT_TRUE(SaveProblems::Has(Kind::NotSaved));
            EXPECT_TRUE(SaveFileManager::HasDirtyFiles());
        },
        SavedGame::End::Crash);
    game.Play(
        [&](GameDriver& played) {
            EXPECT_EQ(Owned(), 1);
            EXPECT_EQ(NbPrefs::GetInt("owned"), 1);
            AllowBytes(20);
            for (const char* file : {"players.save", "gde.save", "PrefData", "meta"}) played.ExpectError(file);
            played.ExpectError("Save failed");
            Own(2);
            played.PlayFrames();
            Own(3); // before the game notices that the 2 couldn't be written
            DiskWriter::Finish();
            AllowBytes(RLIM_INFINITY);
            played.Wait(10); // failed writes are repeated, even if nothing else changes
            EXPECT_TRUE(PendingSaves::Finish());
            EXPECT_EQ(engine::ReadFile(game.File("gde.save")).status, engine::FileContent::Status::Read);
        },
        SavedGame::End::Crash);
    game.Play([](GameDriver&) {
        EXPECT_EQ(Owned(), 3);
        EXPECT_EQ(NbPrefs::GetInt("owned"), 3);
    });
}

TEST(Survival, EachFullDiskIsReportedAndPrefsRetried) {
    SavedGame game;
    game.Play(
        [](GameDriver& played) {
            for (const int time : {1, 2}) {
                AllowBytes(20);
                played.ExpectError("prefs.json");
                NbPrefs::SetInt("claims", time, true);
                EXPECT_FALSE(PendingSaves::Finish());
                ASSERT_NE(NativeDialog::Current(), nullptr) << time;
                EXPECT_EQ(NativeDialog::Current()->title, "Progress Not Saved");
                NativeDialog::PressYes();
                AllowBytes(RLIM_INFINITY);
                played.Wait(6);
                DiskWriter::Finish();
            }
        },
        SavedGame::End::Crash);
    game.Play([](GameDriver&) { EXPECT_EQ(NbPrefs::GetInt("claims", 0, true), 2); });
}

TEST(Survival, UnwritableFileWaitsInJournal) {
    SavedGame game;
    game.Play([](GameDriver&) { Own(1); });
    const auto obstacles = {game.File("players.save.tmp"), game.File("prefs.json.tmp")};
    for (const fs::path& obstacle : obstacles) fs::create_directory(obstacle);
    game.Play([](GameDriver&) {
        Own(2);
        NbPrefs::SetInt("claims", 2, true);
        EXPECT_TRUE(PendingSaves::Finish());
        Player().SetLossCount(7); // a later commit includes the files that wait
    });
    const auto check = [](GameDriver&) {
        EXPECT_EQ(Owned(), 2);
        EXPECT_EQ(NbPrefs::GetInt("claims", 0, true), 2);
        EXPECT_EQ(Player().LossCount(), 7);
    };
    game.Play(check);
    EXPECT_TRUE(fs::exists(game.File("journal")));
    for (const fs::path& obstacle : obstacles) fs::remove(obstacle);
    game.Play(check);
    EXPECT_FALSE(fs::exists(game.File("journal")));
}

TEST(Survival, RecordIsNotSavedWithoutOtherFiles) {
    SavedGame game;
    game.Play([](GameDriver&) { Own(1); });
    game.Play(
        [](GameDriver& played) {
            AllowBytes(50'000);
            for (const char* file : {"players.save", "gde.save", "PrefData", "meta", "Save failed"})
                played.ExpectError(file);
            Own(2);
            FileSave::Save(FileType::Inventory, "[2" + std::string(60'000, ' ') + "]");
            played.PlayFrames();
            DiskWriter::Finish();
            Player().SetFreemiumCurrency(2); // queues only the record
            played.PlayFrames();
            DiskWriter::Finish();
        },
        SavedGame::End::Crash);
    game.Play([](GameDriver&) { EXPECT_EQ(Owned(), 1); });
}

/// Damages every byte of a file in turn, and expects to load one of the last two texts each time.
static void DamageEachByte(const fs::path& path, const std::function<std::string()>& load, const std::string& newest,
                           const std::string& previous) {
    const std::string sound = engine::ReadFile(path).bytes;
    const std::string copy = engine::ReadFile(engine::PreviousPath(path)).bytes;
    ASSERT_GT(sound.size(), 50u);
    ASSERT_GT(copy.size(), 50u);
    int restored = 0;
    for (std::size_t at = 0; at < sound.size(); ++at) {
        std::string damaged = sound;
        damaged[at] = static_cast<char>(damaged[at] ^ (1 << at % 8));
        engine::WriteFile(path, damaged);
        const std::string text = load();
        if (text == newest) continue;
        ++restored;
        ASSERT_EQ(text, previous) << "byte " << at << " of " << path;
        ASSERT_EQ(engine::ReadFile(path).bytes, copy);
        const auto aside = FilesBeside(path, "damaged");
        ASSERT_EQ(aside.size(), 1u);
        ASSERT_EQ(engine::ReadFile(aside[0]).bytes, damaged);
        fs::remove(aside[0]);
    }
    EXPECT_GT(restored, static_cast<int>(sound.size()) * 9 / 10);
}

TEST(Survival, DamagedFilesAreRestoredFromCopies) {
    SavedGame game;
    game.Play([&](GameDriver&) {
        for (const FileType file : FileTypes::all) {
            const std::string previous = R"({"cards": [1, 2, 3], "name": "one of many", "filler": "abcdefghijklmnop"})";
            const std::string newest =
                R"({"cards": [1, 2, 3, 4], "name": "one of many", "filler": "abcdefghijklmnop"})";
            for (const std::string& text : {previous, newest}) {
                FileSave::Save(file, text);
                PendingSaves::Finish();
            }
            DamageEachByte(
                FileTypes::Path(file), [&] { return FileLoad::LoadString(file).value_or("nothing"); }, newest,
                previous);
        }
        SaveFile& stored = SaveFileManager::GetSaveFile("Quests");
        std::vector<std::string> texts;
        for (const int progress : {1, 2}) {
            stored.Set("progress", std::vector(40, progress));
            texts.push_back(stored.ToJson());
            PendingSaves::Finish();
        }
        const auto load = [] {
            SaveFile fresh("Quests");
            LocalBackend().LoadFile(fresh);
            return fresh.ToJson();
        };
        DamageEachByte(game.File("Quests"), load, texts[1], texts[0]);
    });
}

TEST(Survival, UnreadableRecordIsSetAsideAndReported) {
    SavedGame game;
    game.Play([](GameDriver&) { Own(5); });
    for (const fs::path& file : {game.File("gde.save"), engine::PreviousPath(game.File("gde.save"))})
        engine::WriteFile(file, "nothing that anyone could read");
    game.PlayFromFirstFrame([&](GameDriver& played) {
        played.ExpectError("gde.save is damaged");
        played.ExpectError("gde.save.old is damaged");
        SavedGame::LoadSaves(played);
        EXPECT_EQ(Player().FreemiumCurrency(), 100);
        EXPECT_TRUE(SaveProblems::Has(Kind::Lost));
        ASSERT_NE(NativeDialog::Current(), nullptr);
        EXPECT_EQ(NativeDialog::Current()->title, "Save Damaged");
        EXPECT_EQ(FilesBeside(game.File("gde.save"), "damaged").size(), 2u);
    });
}

TEST(Survival, FileWithReadErrorIsNeverReplaced) {
    // Replaces the file with a folder, which not even root can read as a file.
    const auto hide = [](const fs::path& file) {
        fs::rename(file, file.string() + ".hidden");
        fs::create_directory(file);
    };
    const auto giveBack = [](const fs::path& file) {
        fs::remove(file);
        fs::rename(file.string() + ".hidden", file);
    };
    SavedGame game;
    game.Play([](GameDriver&) {
        Own(5);
        SaveFileManager::Set("step", 4, "Quests");
    });
    for (const char* file : {"gde.save", "meta"}) fs::remove(engine::PreviousPath(game.File(file)));
    fs::remove(game.File("meta")); // without this list, save files are read when they are needed
    for (const char* file : {"gde.save", "Quests"}) hide(game.File(file));
    game.PlayFromFirstFrame([&](GameDriver& played) {
        played.ExpectError("the disk can't read gde.save");
        SavedGame::LoadSaves(played);
        EXPECT_TRUE(SaveProblems::Has(Kind::Unreadable));
        EXPECT_FALSE(UserData::FinishedLoading());
        FileSave::Save(FileType::Save, R"({"winCount": 1})");
        played.ExpectError("Quests can't be loaded");
        SaveFileManager::Set("step", 1, "Quests");
    });
    for (const char* file : {"gde.save", "Quests"}) giveBack(game.File(file));
    game.Play([](GameDriver&) {
        EXPECT_EQ(Owned(), 5);
        EXPECT_EQ(SaveFileManager::Get("step", 0, "Quests"), 4);
        Own(6);
    });
    hide(game.File("gde.save"));
    game.Play([](GameDriver&) { // now a previous copy exists, from before the last change
        EXPECT_EQ(Owned(), 5);
        EXPECT_TRUE(SaveProblems::Has(Kind::Restored));
    });
}

TEST(Survival, UnreadableChestsAreReported) {
    SavedGame game;
    fs::create_directories(game.File("user_chests.save"));
    game.Play([](GameDriver& played) {
        played.ExpectError("the disk can't read user_chests.save");
        EXPECT_TRUE(ChestSaveContainer::Instance()->Slots().empty());
        ASSERT_NE(NativeDialog::Current(), nullptr);
        EXPECT_EQ(NativeDialog::Current()->title, "Save Damaged");
    });
}

TEST(Survival, LostFileListLosesNoFile) {
    SavedGame game;
    game.Play([](GameDriver&) { SaveFileManager::Set("step", 4, "Quests"); });
    fs::remove(game.File("meta"));
    fs::remove(engine::PreviousPath(game.File("meta")));
    game.Play([](GameDriver&) { EXPECT_EQ(SaveFileManager::Get("step", 0, "Quests"), 4); });
}

TEST(Survival, DamagedFileListIsNotReported) {
    SavedGame game;
    game.Play([](GameDriver&) { Own(5); });
    engine::WriteFile(game.File("meta"), "nothing that anyone could read");
    game.PlayFromFirstFrame([](GameDriver& played) {
        played.ExpectError("meta is damaged");
        SavedGame::LoadSaves(played);
        EXPECT_EQ(NativeDialog::Current(), nullptr);
        EXPECT_EQ(NbPrefs::GetInt("owned"), 5);
    });
}

TEST(Survival, WrongValueIsRestoredFromCopy) {
    SavedGame game;
    game.Play([](GameDriver&) {
        Player().GameEnded({1}, true);
        Own(5);
    });
    game.Play([](GameDriver&) {
        FileSave::Save(FileType::Save, R"({"freemiumCurrency": "many", "userRecords": 3, "winCount": 6})");
    });
    const std::string wrong = engine::ReadFile(game.File("gde.save")).bytes;
    for (const bool isFirstStart : {true, false})
        game.Play([&](GameDriver&) {
            EXPECT_EQ(Player().FreemiumCurrency(), 5);
            EXPECT_EQ(Player().GetVictories(RecordCategory::AllTime), 1);
            EXPECT_EQ(Player().WinCount(), 6);
            EXPECT_EQ(SaveProblems::Has(Kind::Restored), isFirstStart);
        });
    const auto kept = FilesBeside(game.File("gde.save"), "damaged");
    ASSERT_EQ(kept.size(), 1u);
    EXPECT_EQ(engine::ReadFile(kept[0]).bytes, wrong);
}

TEST(Survival, ClaimsWaitForTheirGoods) {
    const auto claim = [](GameDriver& played, int number) {
        played.TolerateErrors();
        AllowBytes(50'000); // room for the claims, and none for the goods
        FileSave::Save(FileType::Chests, fmt::format("[{}{:60000}]", number, ""));
        NbPrefs::SetInt("claimed", number);
        NbPrefs::SetInt("claimedOnThisDevice", number, true);
        EXPECT_FALSE(PendingSaves::Finish());
    };
    const auto expectStored = [](int number) {
        EXPECT_EQ(engine::FromJson<std::vector<int>>(FileLoad::LoadString(FileType::Chests).value_or("[0]")).at(0),
                  number);
        EXPECT_EQ(NbPrefs::GetInt("claimed"), number);
        EXPECT_EQ(NbPrefs::GetInt("claimedOnThisDevice", 0, true), number);
    };
    SavedGame game;
    game.Play([&](GameDriver& played) { claim(played, 1); }, SavedGame::End::Crash);
    game.Play(
        [&](GameDriver& played) {
            expectStored(0);
            claim(played, 2);
            AllowBytes(RLIM_INFINITY);
            EXPECT_TRUE(PendingSaves::Finish());
        },
        SavedGame::End::Crash);
    game.Play([&](GameDriver&) { expectStored(2); });
}
