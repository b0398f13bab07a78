#pragma once

#include "tests/support/MatchDriver.h"

#include <benchmark/benchmark.h>
#include <span>

/// The scene in which fights are measured: a real match with the given towers. Creeps with two billion hit points
/// replace its waves.
class FullMatch {
public:
    /// Towers that shoot, splash, chain, slow and burn.
    static constexpr int shooters[] = {0,  1,  2,  3,  4,  5,  6,  7,  13, 16, 20, 21, 22, 28, 31,
                                       32, 39, 40, 42, 43, 44, 47, 49, 56, 59, 69, 72, 84, 91, 94};
    /// Towers with scripts, including supports and towers that count others.
    static constexpr int scripted[] = {12, 12, 77, 14, 23, 8,  10, 24, 14, 25, 29, 36, 38, 14, 48,
                                       61, 63, 66, 67, 68, 63, 63, 63, 70, 73, 88, 63, 93, 97, 19};

    /// If `inMenu` is set, calls it in the menu first. The match is then the player's own, and counts for their quests.
    explicit FullMatch(MatchDriver::Visible seen, int creeps = 130, std::span<const int> cards = shooters,
                       void (*inMenu)() = nullptr);
    ~FullMatch();

    /// Replaces creeps that have arrived, and restores the lives that they cost. Call this before each frame.
    void KeepFull();
    /// Calls `KeepFull`, and then waits as long as between two frames of play.
    void WaitForNextFrame();

    /// Returns the processor time that all threads of this process have used.
    static double ProcessorMilliseconds();
    static double PassedMilliseconds();
    static double Median(std::vector<double> values);
    static void Report(benchmark::State& state);

private:
    const bool isOpen;
    MatchDriver driver;
    const int creepsPerSide;
};
