#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/battle/waves/bosses/Boss.h"

#include <deque>

namespace TDCore {

class SpawnManager;

/// Rolls a round's boss from those on offer. The result is announced after a fixed time, whether or not a window shows
/// the roll.
class BossRoll {
public:
    explicit BossRoll(SpawnManager& manager) : manager(manager) {}

    static constexpr float laterDelay = 1.25f; ///< Seconds before a roll. The first one waits for the intro instead.
    // The lengths of a roll's phases. The window that shows the roll follows them.
    static constexpr float openSeconds = 0.1f, spinSeconds = 2.2f, homingSeconds = 0.9f, markedSeconds = 1.7f,
                           closeSeconds = 0.5f;
    static constexpr float length = openSeconds + spinSeconds + homingSeconds + markedSeconds + closeSeconds;

    /// Raised when a roll begins, with the record that it will land on. `onCloseNextBossWindowE` announces the result.
    static engine::Event<const std::vector<Boss>&, int /*rolledIndex*/> onBegan;
    /// For testers: the next rolls land on the records whose titles contain these.
    std::deque<std::string> testingBossTitles;

    void Start(std::vector<Boss> bossList, float delay);
    void Stop();
    /// Returns whether a roll is running or about to begin.
    bool IsPending() const { return rollRoutine.IsRunning(); }
    bool IsRolling() const { return beganAt >= 0; }
    /// Returns the seconds since the roll began, or 0 if none is running.
    float Elapsed() const;

    /// Returns a list in which the index of each record appears as often as its chances say, but at least once.
    static std::vector<int> GetWeightedBossList(const std::vector<Boss>& bossList);
    int GetBossToRoll(const std::vector<Boss>& bossList);

private:
    engine::Routine RollBosses(std::vector<Boss> bossList, float delay);

    SpawnManager& manager;
    engine::RoutineHandle rollRoutine;
    double beganAt = -1;
};

} // namespace TDCore
