#include "tests/persistence/SavedGame.h"

#include "game/core/BuiltInContent.h"
#include "game/core/bundles/AssetManager.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <atomic>
#include <chrono>
#include <csignal>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

SavedGame::SavedGame() {
    // Keep the folder in memory if possible, since thousands of saves mustn't wait for a disk.
    const fs::path inMemory = "/dev/shm";
    const fs::path parent = access(inMemory.c_str(), W_OK) == 0 ? inMemory : fs::temp_directory_path();
    std::string name = (parent / "korvane-saves-XXXXXX").string();
    if (mkdtemp(name.data()) == nullptr) throw std::runtime_error("Can't create a folder for the player");
    folder = name;
}

SavedGame::~SavedGame() { fs::remove_all(folder); }

int SavedGame::Start(const std::function<void(GameDriver&)>& play, End end) {
    std::cout.flush();
    const pid_t child = fork();
    if (child != 0) return child;
    try {
        BuiltInContent::Open();
        GameDriver game({.utcTicks = now, .dataFolder = folder});
        play(game);
        if (end == End::Crash) _exit(testing::Test::HasFailure());
    } catch (const std::exception& failure) {
        ADD_FAILURE() << failure.what();
    }
    std::cout.flush();
    _exit(testing::Test::HasFailure());
}

void SavedGame::PlayFromFirstFrame(const std::function<void(GameDriver&)>& play, End end) {
    int status = 0;
    waitpid(Start(play, end), &status, 0);
    EXPECT_EQ(status, 0) << "the run failed, see above";
}

/// Returns a counter that this process shares with the games that it starts.
static std::atomic<int>& StepsOfTheGame() {
    static auto& steps =
        *new (mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
            std::atomic<int>(0);
    return steps;
}

void SavedGame::NoteStep() { ++StepsOfTheGame(); }

void SavedGame::PlayUntilKilled(const std::function<void(GameDriver&)>& play, int afterSteps) {
    StepsOfTheGame() = 0;
    const pid_t game = Start(play, End::Crash);
    int status = 0;
    while (waitpid(game, &status, WNOHANG) == 0) {
        if (StepsOfTheGame() >= afterSteps) kill(game, SIGKILL);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    EXPECT_TRUE(WIFSIGNALED(status)) << "the run failed, see above";
}

void SavedGame::Play(const std::function<void(GameDriver&)>& play, End end) {
    PlayFromFirstFrame(
        [&](GameDriver& game) {
            LoadSaves(game);
            play(game);
        },
        end);
}

void SavedGame::LoadSaves(GameDriver& game) {
    engine::SceneObject* app = engine::SceneObject::Create("App");
    app->AddComponent<SaveFileManager>();
    SaveFileManager::UseConfiguredBackend();
    game.WaitUntil([] { return SaveFileManager::LoadedStatus() == LoadStatus::Loaded; }, 1, "the saves");
    app->AddComponent<UserData>();
    game.PlayFrames();
}
