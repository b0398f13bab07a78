#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "game/cards/inventory/Inventory.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/persistence/SavedGame.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>

namespace {

constexpr int coinsInAChest = 10, copiesInAChest = 3;

void Load(GameDriver& game) {
    SavedGame::LoadSaves(game);
    Inventory::Instance()->ReloadInventory();
}

/// Saves the goods in the record and the card file, and the claim in the slots' file, a save file and device prefs.
void OpenChest(int number) {
    FileSave::Save(FileType::Chests, fmt::format("[{}]", number));
    NbPrefs::SetInt("chestsOpened", number);
    NbPrefs::SetInt("freeChestsOpened", number, true);
    UserData::Instance()->AddFreemiumCurrency(coinsInAChest);
    Inventory::Instance()->AddCards(*Inventory::Instance()->GetPlayerInfoStatic(0), copiesInAChest);
}

int OpenedChests() {
    const int opened = engine::FromJson<std::vector<int>>(FileLoad::LoadString(FileType::Chests).value()).at(0);
    EXPECT_EQ(NbPrefs::GetInt("chestsOpened"), opened);
    EXPECT_EQ(NbPrefs::GetInt("freeChestsOpened", 0, true), opened);
    EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), opened * coinsInAChest);
    EXPECT_EQ(Inventory::Instance()->GetPlayerCopies(0), opened * copiesInAChest);
    EXPECT_TRUE(SaveProblems::All().empty());
    return opened;
}

/// The game opens chest after chest until it is killed, either at a random moment or right before a flush.
/// `KORVANE_KILLS` sets the number of kills.
void KillRepeatedly(bool cutsPower) {
    const int kills = RepeatCount("KORVANE_KILLS", 16);
    constexpr int flushesOfTwoCommits = 30;
    constexpr double longestLife = 0.03; // seconds
    void* shared = mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    std::atomic<int>& confirmed = *new (shared) std::atomic<int>(0);

    SavedGame game;
    game.PlayFromFirstFrame([](GameDriver& played) {
        Load(played);
        UserData::Instance()->SetFreemiumCurrency(0);
        OpenChest(1);
    });
    const ForgetfulDisk disk(game.File(""));
    engine::Random random(RepeatCount("KORVANE_SEED", 7));
    int inTheMiddle = 0;
    for (int kill = 0; kill <= kills; ++kill) { // the last start only checks
        const double moment = random.NextDouble();
        const pid_t process = game.Start([&](GameDriver& played) {
            Load(played);
            int opened = OpenedChests();
            EXPECT_GE(opened, confirmed);
            if (testing::Test::HasFailure()) return;
            if (kill == kills) raise(SIGKILL);
            if (kill % 2 == 0) ForgetfulDisk::KillBeforeFlush(1 + static_cast<int>(moment * flushesOfTwoCommits));
            else
                std::thread([moment] {
                    std::this_thread::sleep_for(std::chrono::duration<double>(moment * longestLife));
                    raise(SIGKILL);
                }).detach();
            while (true) {
                OpenChest(++opened);
                played.PlayFrames();
                if (opened % 2 == 0 && PendingSaves::Finish()) confirmed = opened;
            }
        });
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "start " << kill << " failed, see above";
        if (cutsPower) disk.CutPower(random);
        inTheMiddle += std::filesystem::exists(game.File("journal"));
    }
    std::cout << kills << " ends, " << inTheMiddle << " in the middle of a commit, " << confirmed << " chests\n";
    EXPECT_GT(inTheMiddle, kills / 8) << "too few kills came in the middle of a commit";
}

} // namespace

TEST(SaveCommits, GoodsAndClaimsAgreeAfterKills) { KillRepeatedly(false); }
TEST(SaveCommits, GoodsAndClaimsAgreeAfterPowerCuts) { KillRepeatedly(true); }
