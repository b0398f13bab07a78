#pragma once

#include "engine/core/Routine.h"

#include <vector>
#include <optional>

namespace engine {
class Fields;
}

namespace TDCore {

struct CoopWaveData;
class SpawnManager;
struct SubWave;
struct Wave;

/// The waves of a co-op match: each comes when the last is cleared on both boards, they grow without end, and each
/// earns tickets.
class CoopWaves {
public:
    explicit CoopWaves(SpawnManager& manager) : manager(manager) {}

    static constexpr int MAX_TICKETS_PER_RUN = 200;
    static constexpr float COOP_BACKUP_SPAWN_TIME = 5;

    float startTimer = 5; ///< Seconds to the first wave.
    int coopIntensifyMusicRound = 9;
    // Where no table says it.
    int coopStartingCreepHP = 100, coopCreepSpawnCount = 10;
    std::vector<int> coopHPWaveInc; ///< For each boss round.

    // Special creeps by rule: every few waves, so many at the start and at the end of one (for each boss round), each
    // of one of these kinds.
    int coopSpecialCreepInterval = 5;
    std::vector<int> coopWaveStartSpecials, coopStartSpIndex, coopWaveEndSpecials, coopEndSpIndex;

    float coopBaseCreepHP = 0; ///< Of the wave's first creep;
    int coopPerCreepHPInc = 0; ///< each one after it has this much more.
    int coopBossRound = 0;     ///< Boss waves that have spawned.

    void Start();
    /// Seconds to the first wave; 0 once it is due, and in a duel.
    float TimeToStart() const;
    /// This device has just become the master: it calls the first wave if the last one has not.
    void TakeOver();

    void WaveBegins();
    void SetUpWave(Wave& wave);
    void SetUpSubWave(const Wave& wave, SubWave& subWave);
    float NextBossHP() const;
    /// Which special creep that rule puts at this place of the running wave, if any. Waves go by the table instead.
    std::optional<int> CoopSpecialCreep(int index, int length) const;

    int GetCoopWaveTickets(int numWaves) const;
    /// Stores the player's balance, with what the waves so far have earned.
    void SaveTickets();

    /// A boss who is due would hold up the waves, and none ever is. Should it happen, analytics hear of it once.
    void ReportStuckBoss();
    /// While no countdown runs: a wave that is over on both boards goes on, even if nobody has noticed its end.
    void WatchForStuckWave();

    void Describe(engine::Fields& f);

private:
    /// The first wave never follows the table.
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
