#pragma once

#include <limits>
#include <optional>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

class SpawnManager;

/// Decides when the next wave starts, and starts it. Alone it counts the steps. Between two players it follows the
/// room's time, so that both see the same countdown; the master says when it is over.
class WaveClock {
public:
    explicit WaveClock(SpawnManager& manager) : manager(manager) {}

    /// Seconds between the master's message and the first wave that follows it: time for the intro or the boss roll.
    static constexpr double syncLead = 8;

    std::vector<float> waveIntervalList; ///< Length of a wave in each boss round, where no table says it.
    // While a board is empty the clock runs ever faster.
    bool useFirebaseWaveAccel = true; ///< As the remote settings say, in place of `waveSpeedFactorAccel`.
    float initialWaveSpeedFactor = 1, waveSpeedFactorAccel = 0;

    float timeToNextWave = 0; ///< A countdown runs while this is above 0.
    float timeToNextWaveFull = 0;
    float currentWaveSpeedFactor = 1;
    bool readyToSpawn = true; ///< The next wave may be asked for.
    /// How near a creep came to the end of the opponent's road before the first boss.
    float ClosestOppCreepDist = std::numeric_limits<float>::max();

    // Between two players. The guest takes the first two from the master.
    double syncedStartTime = 0;           ///< The room's time from which both countdowns count.
    float totalPauseTimeThisBossWave = 0; ///< Seconds that the match has stood still since then.
    int lastBossWaveIdx = 0;              ///< The wave from which their lengths are added up.

    void Step();
    void StartSpawnCountDown(float seconds);
    void SetTimeToNextWave(float seconds) { timeToNextWave = timeToNextWaveFull = seconds; }
    void ReadyToSpawn();
    /// Asks for the next wave before its time.
    void Spawn();

    /// The master lets the next wave start on both devices.
    void CallNextWave(bool asBossWave);
    /// As soon as the last one is out. Only the master's clock heeds it, and only for the wave that comes next.
    void HurryNextWave() { isInAHurry = true; }
    /// Starts the next wave on this device, or as soon as the last one has spawned.
    void SpawnNextWaveRPC(bool setBossWave);
    /// A wave has spawned, or a creep is gone: a start that had to wait for that happens now.
    void SpawnWaitingWave();

    /// The master counts from a little after now.
    void Rebase();
    /// Seconds until a moment that lies so many seconds of play after the synced start.
    float SecondsUntil(double afterStart) const;
    void MultiplayerGamePaused(bool paused);
    /// A guest begins the waves that the master has begun, and he has not, the last one where the master is by now.
    void FollowMaster(int waveIdx, bool isBossWave, bool isSpawned, float secondsOut);
    /// The countdown is over, and the master's call has not come back yet.
    bool IsCallUnderWay() const { return timeToNextWaveFull > 0 && timeToNextWave <= 0 && !waitingToSpawn; }
    /// A wave has been called, and waits for the last one.
    bool IsWaveWaiting() const { return waitingToSpawn; }
    bool IsBossWaiting() const { return waitingForBoss; }

    void Describe(engine::Fields& f);

private:
    bool Runs() const;
    bool IsHeldByTutorial() const;
    void CountDown();
    float TimeToNextWaveDelta();
    /// Asking takes note: a hurried wave is due only once, and one that a boss would overtake comes at once.
    bool ShouldSpawnNextWave();
    void BeginNextWave(float secondsOut = 0);
    void SetUpDuelWave();

    SpawnManager& manager;
    std::optional<double> pausedSince;
    bool waitingToSpawn = false, waitingForBoss = false, isInAHurry = false;
};

} // namespace TDCore
