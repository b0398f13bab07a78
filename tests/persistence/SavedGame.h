#pragma once

#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <filesystem>
#include <functional>
#include <string>

/// A player whose game is started again and again. Each start is a process of its own, so that nothing but the files
/// gets from one to the next.
class SavedGame {
public:
    SavedGame();
    ~SavedGame();

    enum class End {
        Quit,  ///< The player closes the game.
        Crash, ///< It is gone in the middle of whatever it was doing.
    };
    /// Starts the game with its saves loaded and plays. Failed expectations in there fail the test.
    void Play(const std::function<void(GameDriver&)>& play, End end = End::Quit);
    /// The same without anything loaded.
    void PlayFromFirstFrame(const std::function<void(GameDriver&)>& play, End end = End::Quit);
    /// Kills the game from outside, wherever it is by then, once it has called `NoteStep` so many times.
    void PlayUntilKilled(const std::function<void(GameDriver&)>& play, int afterSteps);
    static void NoteStep();
    /// Lets it play meanwhile, and answers its process.
    int Start(const std::function<void(GameDriver&)>& play, End end = End::Quit);
    static void LoadSaves(GameDriver& game);

    std::filesystem::path File(const std::string& name) const { return folder / "data" / name; }
    std::int64_t now = 639'000'000'000'000'000; ///< 2025-11-29, 08:00 UTC.

private:
    std::filesystem::path folder;
};

inline UserData& Player() { return *UserData::Instance(); }
