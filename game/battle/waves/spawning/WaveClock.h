#pragma once

#include <limits>
#include <optional>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

class SpawnManager;

/// Decides when the next wave starts, and starts it. Without a second player it counts steps. Between two players it
/// follows the room's time, so that both see the same countdown, and the master says when it is over.
class WaveClock {
public:
    explicit WaveClock(SpawnManager& manager) : manager(manager) {}

    /// Seconds between the master's message and the start of the countdowns, for the intro or the boss roll.
    static constexpr double syncLead = 8;

    /// For each boss round, the length in seconds of waves that have no row in `WaveTables`.
    std::vector<float> waveIntervalList;
    // In a duel with a bot, the countdown can get faster and faster while one of the boards has no creeps.
    bool useFirebaseWaveAccel = true; ///< Uses the remote setting instead of `waveSpeedFactorAccel`.
    float initialWaveSpeedFactor = 1, waveSpeedFactorAccel = 0;

    float timeToNextWave = 0; ///< A countdown runs while this is above 0.
    float timeToNextWaveFull = 0;
    float currentWaveSpeedFactor = 1;
    bool readyToSpawn = true; ///< If false, `Spawn` does nothing.
    /// The shortest distance of a creep to the end of the other side's path while `bossRound` is 0.
    float ClosestOppCreepDist = std::numeric_limits<float>::max();

    // Only used between two players. The guest gets these from the master.
    double syncedStartTime = 0;           ///< The room's time at which the countdowns start.
    float totalPauseTimeThisBossWave = 0; ///< Seconds of pauses since the last `Rebase`.
    int lastBossWaveIdx = 0;              ///< In a duel, the countdown adds up the wave lengths from this wave on.

    void Step();
    void StartSpawnCountDown(float seconds);
    void SetTimeToNextWave(float seconds) { timeToNextWave = timeToNextWaveFull = seconds; }
    void ReadyToSpawn();
    /// Starts the next wave without waiting for the countdown, if that is allowed now.
    void Spawn();

    /// Starts the next wave on both devices, if this device is the master.
    void CallNextWave(bool asBossWave);
    /// Makes the next wave start as soon as the last one has spawned. Only affects the master, and only one wave.
    void StartNextWaveEarly() { mustStartEarly = true; }
    /// Starts the next wave on this device, or makes it wait until the last one has spawned. In co-op, it also waits
    /// until no creeps are left.
    void SpawnNextWaveRPC(bool setBossWave);
    /// Called when a wave has spawned or a creep is gone. Starts the next wave if it had to wait for that.
    void SpawnWaitingWave();

    /// Makes the countdowns start `syncLead` seconds from now. Called on the master.
    void Rebase();
    /// Returns the seconds until the countdowns have been running for `afterStart` seconds. Pauses don't count.
    float SecondsUntil(double afterStart) const;
    void MultiplayerGamePaused(bool paused);
    /// Makes a guest start the waves that the master has started. The guest joins the last of them `secondsOut` seconds
    /// after its start.
    void FollowMaster(int waveIdx, bool isBossWave, bool isSpawned, float secondsOut);
    /// Returns whether the countdown is over, but the master's call hasn't arrived yet.
    bool IsCallUnderWay() const { return timeToNextWaveFull > 0 && timeToNextWave <= 0 && !waitingToSpawn; }
    /// Returns whether the next wave has been called, but has to wait.
    bool IsWaveWaiting() const { return waitingToSpawn; }
    bool IsBossWaiting() const { return waitingForBoss; }

    void Describe(engine::Fields& f);

private:
    bool Runs() const;
    bool IsHeldByTutorial() const;
    void CountDown();
    float TimeToNextWaveDelta();
    /// Returns whether the next wave is due. May reset `mustStartEarly`, and may end the countdown early because of the
    /// boss.
    bool ShouldSpawnNextWave();
    void BeginNextWave(float secondsOut = 0);
    void SetUpDuelWave();

    SpawnManager& manager;
    std::optional<double> pausedSince;
    bool waitingToSpawn = false, waitingForBoss = false, mustStartEarly = false;
};

} // namespace TDCore
