#pragma once

#include "game/persistence/record/UserData.h"
#include "tests/support/GameDriver.h"

#include <filesystem>
#include <functional>
#include <string>

/// Starts the game of one player again and again. Each start is a process of its own, so that only the files survive
/// from one to the next.
class SavedGame {
public:
    SavedGame();
    ~SavedGame();

    enum class End {
        Quit,  ///< The player closes the game.
        Crash, ///< The game stops in the middle of whatever it is doing.
    };
    /// Starts the game, loads its saves and calls `play`. Failed expectations in `play` fail the test.
    void Play(const std::function<void(GameDriver&)>& play, End end = End::Quit);
    /// Works like `Play`, but loads nothing first.
    void PlayFromFirstFrame(const std::function<void(GameDriver&)>& play, End end = End::Quit);
    /// Kills the game from outside, whatever it is doing, once it has called `NoteStep` this many times.
    void PlayUntilKilled(const std::function<void(GameDriver&)>& play, int afterSteps);
    static void NoteStep();
    /// Starts the game without waiting for it to end, and returns its process ID.
    int Start(const std::function<void(GameDriver&)>& play, End end = End::Quit);
    static void LoadSaves(GameDriver& game);

    std::filesystem::path File(const std::string& name) const { return folder / "data" / name; }
    std::int64_t now = 639'000'000'000'000'000; ///< 2025-11-29, 08:00 UTC.

private:
    std::filesystem::path folder;
};

inline UserData& Player() { return *UserData::Instance(); }
