#pragma once

#include "tests/support/MatchDriver.h"

#include <benchmark/benchmark.h>
#include <span>

/// The scene in which every speed of the fight is measured: a real match with both boards full, and creeps that never
/// die in place of its waves.
class FullMatch {
public:
    /// Towers that shoot, splash, chain, slow and burn.
    static constexpr int shooters[] = {0,  1,  2,  3,  4,  5,  6,  7,  13, 16, 20, 21, 22, 28, 31,
                                       32, 39, 40, 42, 43, 44, 47, 49, 56, 59, 69, 72, 84, 91, 94};
    /// Towers with scripts, supports and counts, none of which builds or becomes another.
    static constexpr int scripted[] = {12, 12, 77, 14, 23, 8,  10, 24, 14, 25, 29, 36, 38, 14, 48,
                                       61, 63, 66, 67, 68, 63, 63, 63, 70, 73, 88, 63, 93, 97, 19};

    /// With something to do in the menu first, it is the player's own match, and counts for his quests.
    explicit FullMatch(MatchDriver::Visible seen, int creeps = 130, std::span<const int> cards = shooters,
                       void (*inMenu)() = nullptr);
    ~FullMatch();

    /// Those who have arrived are replaced, and cost no life. To be called before each frame.
    void KeepFull();
    /// The same, and then what passes between two frames of play, after which little is still in the processor's
    /// caches.
    void WaitForNextFrame();

    /// Of all threads together. Other programs don't count.
    static double ProcessorMilliseconds();
    static double PassedMilliseconds();
    static double Median(std::vector<double> values);
    static void Report(benchmark::State& state);

private:
    const bool isOpen;
    MatchDriver driver;
    const int creepsPerSide;
};
