/*
 * Checks how the game starts on a player's folder: one that another game uses, one it can't write
 * to, and one from an older version. In the first two cases the start must stop at a dialog before
 * the player's data is available, and quit when the dialog is confirmed. In the last, old values
 * and the order of the keys must survive loading.
 */
#include "engine/platform/Files.h"
#include "engine/scene/Loop.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/ui/popups/NativeDialog.h"
#include "tests/persistence/SavedGame.h"

#include <csignal>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

void ExpectTheStartToEndWith(GameDriver& game, const std::string& title) {
    game.LoadScene("Splash");
    game.WaitUntil([] { return NativeDialog::Current() != nullptr; }, 30, "a dialog");
    EXPECT_EQ(NativeDialog::Current()->title, title);
    // Gives the start time to go on behind the dialog, which it must not do.
    game.Wait(1);
    EXPECT_FALSE(UserData::Available());
    NativeDialog::PressYes();
    EXPECT_TRUE(engine::Loop::IsQuitting());
}

std::vector<std::string> KeysOf(const std::string& json) {
    std::vector<std::string> keys;
    // The ordered parser keeps the keys as they stand in the text; the plain one would sort them
    // and hide a changed order.
    const auto record = nlohmann::ordered_json::parse(json);
    for (const auto& item : record.items()) keys.push_back(item.key());
    return keys;
}

} // namespace

TEST(PlayerFolder, AllowsOneGameAtATime) {
    SavedGame game;
    int playing[2];
    ASSERT_EQ(pipe(playing), 0);
    const pid_t first = game.Start([&](GameDriver& played) {
        played.StartGame();
        UserData::Instance()->SetFreemiumCurrency(2000);
        // Signals only after the saves are finished, then keeps the process alive so that it still
        // holds the folder.
        if (PendingSaves::Finish() && write(playing[1], "!", 1) == 1) pause();
    });
    // With this end closed, the read below returns 0 if the child dies without a signal. Otherwise
    // it would wait forever.
    close(playing[1]);
    char sign = 0;
    ASSERT_EQ(read(playing[0], &sign, 1), 1);
    // The refused second game must leave these bytes as they are.
    const std::string prefs = engine::ReadFile(game.File("prefs.json")).bytes;
    game.PlayFromFirstFrame([](GameDriver& second) {
        second.ExpectError("Another game is running");
        ExpectTheStartToEndWith(second, "Already Running");
    });
    EXPECT_EQ(engine::ReadFile(game.File("prefs.json")).bytes, prefs);

    // The first game gets no chance to tidy up. The next start must still be allowed, and must
    // find the 2000 that were saved.
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    game.PlayFromFirstFrame([](GameDriver& played) {
        played.StartGame();
        EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), 2000);
    });
}

TEST(PlayerFolder, UnwritableFolderStopsStart) {
    const auto start = [](GameDriver& played) {
        played.ExpectError("The game can't write");
        ExpectTheStartToEndWith(played, "The game can't start");
    };
    for (const char* folder : {"data", "cache"}) {
        SavedGame game; // with a file in place of the folder, not even root can write to it
        engine::WriteFile(game.File("").parent_path().parent_path() / folder, "");
        game.PlayFromFirstFrame(start);
    }
    // Writing beyond the size limit raises this signal, which would end the process. When it is
    // ignored, the write fails with an error that the game can report.
    std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit drops to 0, so it can be raised again afterwards.
    const rlimit full{0, RLIM_INFINITY}, free{RLIM_INFINITY, RLIM_INFINITY};
    setrlimit(RLIMIT_FSIZE, &full);
    SavedGame().PlayFromFirstFrame(start);
    setrlimit(RLIMIT_FSIZE, &free);
}

TEST(PlayerFolder, OfOlderVersionIsReadCompletely) {
    SavedGame game;
    fs::copy(fs::canonical("/proc/self/exe").parent_path() / "test-files/persistence/older-player", game.File(""));
    game.PlayFromFirstFrame([](GameDriver& played) {
        // Read before the scene loads, while the record is still as the older version left it.
        const std::vector<std::string> olderKeys = KeysOf(*FileLoad::LoadString(FileType::Save));
        played.LoadScene("Splash"); // stops before the menu, which would suspend the runs of past events
        played.WaitUntil([] { return NbGameManager::currentStage >= LoadingStage::LoadMainScene; }, 30);
        const UserData& player = *UserData::Instance();
        EXPECT_EQ(player.Nickname(), "Marigold");
        EXPECT_EQ(player.FreemiumCurrency(), 1995);
        EXPECT_EQ(player.TotalTrophies(), 130);
        EXPECT_EQ(player.GetBattlePassPoints(), 42);
        EXPECT_EQ(player.SpecialEventMaxWins(EventID::Mirror), 9);
        EXPECT_EQ(Inventory::Instance()->GetPlayerLevel(0), 1);
        EXPECT_TRUE(Inventory::Instance()->IsPlayerInActiveRoster(40, 2));
        EXPECT_EQ(NbPrefs::GetFloat("MusicVolume"), 0.25f);
        EXPECT_EQ(NbPrefs::GetInt("freeChestsClaimed", 0, true), 3);
        EXPECT_EQ(SaveFileManager::Get("step", 0, "Quests"), 4);
        EXPECT_TRUE(SaveProblems::All().empty());

        std::vector<std::string> keys = KeysOf(player.GetUserDataJson());
        // Drops keys that are new. If the old ones are a, b and the record now has a, c, b, then
        // a, b remains and matches; a lost or moved key doesn't.
        std::erase_if(keys, [&](const auto& key) { return std::count(olderKeys.begin(), olderKeys.end(), key) == 0; });
        EXPECT_EQ(keys, olderKeys) << "the record keeps its keys and their order";
    });
}
