#pragma once

#include "engine/core/Routine.h"

#include <optional>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

struct CoopWaveData;
class SpawnManager;
struct SubWave;
struct Wave;

/// The waves of a co-op match, which keep getting harder and earn tickets for the player. Each one begins after the
/// previous one is cleared on both boards.
class CoopWaves {
public:
    explicit CoopWaves(SpawnManager& manager) : manager(manager) {}

    static constexpr int MAX_TICKETS_PER_RUN = 200;
    static constexpr float COOP_BACKUP_SPAWN_TIME = 5;

    float startTimer = 5; ///< Seconds until the first wave.
    int coopIntensifyMusicRound = 9;
    // Mostly for waves that have no row in `WaveTables`.
    int coopStartingCreepHP = 100, coopCreepSpawnCount = 10;
    std::vector<int> coopHPWaveInc; ///< For each boss round, what each wave adds to `coopPerCreepHPInc`.

    // Used by `CoopSpecialCreep`: some waves have special creeps at their start and end. For each boss round,
    // `coopWaveStartSpecials` and `coopWaveEndSpecials` contain the numbers of these creeps. The other two lists
    // contain their kinds.
    int coopSpecialCreepInterval = 5;
    std::vector<int> coopWaveStartSpecials, coopStartSpIndex, coopWaveEndSpecials, coopEndSpIndex;

    float coopBaseCreepHP = 0; ///< The creeps' hit points at the start of the wave.
    int coopPerCreepHPInc = 0; ///< How many more hit points each following creep has.
    int coopBossRound = 0;     ///< Boss waves that have spawned.

    void Start();
    /// Returns the seconds until the first wave, or 0 if it is due or this is a duel.
    float TimeToStart() const;
    /// Called when this device becomes the master. Calls the first wave if it is overdue.
    void TakeOver();

    void WaveBegins();
    void SetUpWave(Wave& wave);
    void SetUpSubWave(const Wave& wave, SubWave& subWave);
    float NextBossHP() const;
    /// Returns the kind of special creep that the lists above put at this position of the running wave, if any. Only
    /// testers use this: real waves take their special creeps from the tables.
    std::optional<int> CoopSpecialCreep(int index, int length) const;

    int GetCoopWaveTickets(int numWaves) const;
    /// Saves the player's tickets, including those for the waves so far.
    void SaveTickets();

    /// Reports to analytics, once, if a boss countdown has run out. In co-op, such a countdown should never run.
    void ReportStuckBoss();
    /// Called while no countdown is running. Starts the next countdown if the last wave ended unnoticed.
    void WatchForStuckWave();

    void Describe(engine::Fields& f);

private:
    /// Returns the running wave's row in `WaveTables`. Returns nullptr if it has none, and for the first wave.
    const CoopWaveData* CurrentRow() const;
    engine::Routine CountToStart();
    engine::Routine BackupSpawnCoopWave(int waveIdx);

    SpawnManager& manager;
    double startsAt = 0;
    int preGameCoopTickets = 0;
    float coopBackupSpawnTimer = 0;
    bool isStuckReported = false;
    engine::RoutineHandle backup;
};

} // namespace TDCore
