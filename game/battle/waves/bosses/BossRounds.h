#pragma once

#include "game/battle/waves/bosses/BossMerge.h"
#include "game/battle/waves/bosses/BossPicker.h"
#include "game/battle/waves/bosses/BossRoll.h"

#include <array>
#include <limits>

namespace TDCore {

/// The rounds of a duel. Each begins with a roll for its boss. Waves come while a countdown is running. Most creeps
/// that are left at its end merge into the boss. When the boss is gone from both boards, the next round begins.
class BossRounds {
public:
    explicit BossRounds(SpawnManager& manager) : roll(manager), merge(manager), manager(manager) {}

    static constexpr float noCountdown = std::numeric_limits<float>::infinity();
    /// For bosses without a row in `WaveTables`: the hit points in the first round, and their factor from round to
    /// round. The record's `hpModifier` multiplies the result.
    static constexpr float firstBossHP = 50'000, hpGrowthPerRound = 5;

    /// Seconds of each round's countdown. The last one above 0 applies to all later rounds.
    std::vector<float> bossTimerList;

    BossPicker picker;
    BossRoll roll;
    BossMerge merge;

    int bossRound = -1;
    int bossRoundWave = 0; ///< The index of the running wave within its round.
    int nextBoss = 0;      ///< The index of the rolled boss among those on offer.
    std::string nextBossName;
    float timeToNextBoss = noCountdown;
    bool isPvpBossWaveInProgress = false; ///< True from the end of the countdown until the bosses are gone.

    bool IsCountingDown() const { return std::isfinite(timeToNextBoss) && !isPvpBossWaveInProgress; }
    float NextBossHP() const;

    // In the order in which they are called.
    void Start(bool setBoss);
    /// Starts the next round. Between two players, the master decides when.
    void SetNextBoss();
    static constexpr std::size_t numbersPerRound = 3; ///< Random numbers from the master.
    void ShowNextBoss(const std::array<int, numbersPerRound>& numbers);
    void ShowNextBoss();
    void BeginCountdown(int bossIndex, const Boss& boss);
    /// Advances the countdown to the boss. Called in each step of the countdown to the next wave.
    void CountDown();
    /// Called on both devices when the master's countdown is over.
    void MergeCreepsIntoBossRPC();
    /// Starts the boss wave after `seconds`. Both devices wait, because either could be the master by then.
    void CallBossIn(float seconds);
    void OnBossGone(const UnitCreep& boss, bool reachedEnd);
    void EndBossWave();

    // Between two players.
    /// Returns the master's random numbers for all rounds so far.
    const std::vector<int>& SharedNumbers() const { return sharedNumbers; }
    /// These let a guest catch up: the first starts the rounds that it has missed, the second ends the countdown.
    void FollowRounds(const std::vector<int>& numbers);
    void FollowToBoss(int bossIndex);
    /// Tells a guest which creeps are merging into the boss. Called after the guest has received all creeps.
    void TellMergeAgain() const;
    /// Called when this device becomes the master. Sends the message that was due from the last master, if any.
    void TakeOver();

    static void CleanseStunsOfAllTowers();
    void Describe(engine::Fields& f);

private:
    void EndCountdown();
    void PrepareBossWave();
    engine::Routine DelayedSpawn(float seconds);

    SpawnManager& manager;
    std::vector<int> sharedNumbers;
    engine::RoutineHandle bossCall;
    bool hasMerged = false; ///< Whether this round's creeps have begun to merge.
    float countdownLength = 0;
    // The master may start a round before this device is ready. The round is then queued.
    bool readyToSpawnBoss = false, queuedBossSpawn = false;
};

} // namespace TDCore
