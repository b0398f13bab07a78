#pragma once

#include "game/battle/waves/bosses/BossMerge.h"
#include "game/battle/waves/bosses/BossPicker.h"
#include "game/battle/waves/bosses/BossRoll.h"

#include <array>
#include <limits>

namespace TDCore {

/// The rounds of a duel. Each begins with a roll for its boss; waves come while a countdown runs; what is left of them
/// merges into the boss; and when both boards are rid of him the next round begins.
class BossRounds {
public:
    explicit BossRounds(SpawnManager& manager) : roll(manager), merge(manager), manager(manager) {}

    static constexpr float noCountdown = std::numeric_limits<float>::infinity();
    static constexpr float firstBossHP = 50'000, hpGrowthPerRound = 5; ///< Times the modifier of his record.

    std::vector<float> bossTimerList; ///< Seconds of each round's countdown. The last above 0 serves all later ones.

    BossPicker picker;
    BossRoll roll;
    BossMerge merge;

    int bossRound = -1;
    int bossRoundWave = 0; ///< Of the wave that runs: 0 for the first of a round.
    int nextBoss = 0;      ///< Among the round's offer.
    std::string nextBossName;
    float timeToNextBoss = noCountdown;
    bool isPvpBossWaveInProgress = false; ///< From the end of the countdown until the bosses are gone.

    bool IsCountingDown() const { return std::isfinite(timeToNextBoss) && !isPvpBossWaveInProgress; }
    float NextBossHP() const;

    // In the order of a round.
    void Start(bool setBoss);
    /// The master opens the next round, on both devices.
    void SetNextBoss();
    static constexpr std::size_t numbersPerRound = 3; ///< Of chance, from the master.
    void ShowNextBoss(const std::array<int, numbersPerRound>& numbers);
    void ShowNextBoss();
    void BeginCountdown(int bossIndex, const Boss& boss);
    /// In each step in which the wave clock runs.
    void CountDown();
    /// The master's message that the countdown is over.
    void MergeCreepsIntoBossRPC();
    /// Both devices wait, so that either could be the master when it is time.
    void CallBossIn(float seconds);
    void OnBossGone(const UnitCreep& boss, bool reachedEnd);
    void EndBossWave();

    // Between two players.
    /// The master's numbers of all rounds so far.
    const std::vector<int>& SharedNumbers() const { return sharedNumbers; }
    /// A guest opens the rounds that he has missed, and ends the countdown if he has missed that.
    void FollowRounds(const std::vector<int>& numbers);
    void FollowToBoss(int bossIndex);
    /// For a guest who has just been given creeps that are on their way into the boss.
    void TellMergeAgain() const;
    /// This device has just become the master: it says what the last one was due to say, if anything.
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
    bool hasMerged = false; ///< In this round.
    float countdownLength = 0;
    bool readyToSpawnBoss = false, queuedBossSpawn = false; // the master may be ready before this device is
};

} // namespace TDCore
