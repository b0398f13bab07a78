#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/battle/waves/bosses/Boss.h"

#include <deque>

namespace TDCore {

class SpawnManager;

/// Rolls the boss of a round among those on offer. The result is announced a fixed time later, whether or not a window
/// shows the roll: hammers and cooldowns run on meanwhile, so its length is a rule of the match.
class BossRoll {
public:
    explicit BossRoll(SpawnManager& manager) : manager(manager) {}

    static constexpr float laterDelay = 1.25f; ///< Seconds before it begins. The first one waits for the intro instead.
    // Its phases, which a window has to fit into.
    static constexpr float openSeconds = 0.1f, spinSeconds = 2.2f, homingSeconds = 0.9f, markedSeconds = 1.7f,
                           closeSeconds = 0.5f;
    static constexpr float length = openSeconds + spinSeconds + homingSeconds + markedSeconds + closeSeconds;

    /// The roll begins, and will land on this record. It ends with the hub's `onCloseNextBossWindowE`.
    static engine::Event<const std::vector<Boss>&, int /*rolledIndex*/> onBegan;
    /// For testers: the next rolls land on the records whose titles contain these.
    std::deque<std::string> testingBossTitles;

    void Start(std::vector<Boss> bossList, float delay);
    void Stop();
    /// It rolls, or is about to.
    bool IsPending() const { return rollRoutine.IsRunning(); }
    bool IsRolling() const { return beganAt >= 0; }
    /// Seconds since it began; 0 while it doesn't roll.
    float Elapsed() const;

    /// Each record's index, as often as its chances say.
    static std::vector<int> GetWeightedBossList(const std::vector<Boss>& bossList);
    int GetBossToRoll(const std::vector<Boss>& bossList);

private:
    engine::Routine RollBosses(std::vector<Boss> bossList, float delay);

    SpawnManager& manager;
    engine::RoutineHandle rollRoutine;
    double beganAt = -1;
};

} // namespace TDCore
