#pragma once

#include "engine/core/Routine.h"
#include "game/battle/waves/Wave.h"

namespace TDCore {

class SpawnManager;

/// Turns a wave that has begun into creeps: each sub-wave gets its numbers and then comes, one creep after the other.
/// The guest goes through the same motions, so that he could take over, but makes no creep.
class WaveSpawner {
public:
    explicit WaveSpawner(SpawnManager& manager) : manager(manager) {}

    // For each boss round of a duel, where no table says it.
    std::vector<int> creepHPBase, creepHPIncrement;
    std::vector<int> specialCreepStartWave, specialCreepWaveFrequencyList;
    std::vector<TemplateOf<UnitCreep>> specialCreeps; ///< The speeder, then the big one.
    /// One board's creeps come half a spacing late, in turn. This says whose on the odd waves; each match draws it.
    bool delayPlayerSpawnFirst = false;

    /// A guest who returns begins it where the master is by now, so many seconds after its start.
    void Start(Wave& wave, float secondsOut = 0);
    bool IsSpawning() const { return spawning; }
    /// Since the start of the last wave.
    float SecondsOut() const;
    /// For training: the next wave comes now, closer together and with so many more.
    void SpawnAdditionalCreeps(int creepCount);
    /// Special creeps take turns, from the first in each round.
    void BeginBossRound() { bossRoundSpecialCreepCount = 0; }
    /// By the lists, special creeps join this wave of a duel.
    bool PVPSpecialCreep(const Wave& wave) const;

    /// The creep of this place in a sub-wave, with the special creep that comes along.
    void SpawnProperCreep(const Wave& wave, const SubWave& subWave, int index);
    /// Tells both devices that nothing more of it will come.
    void SetWaveSpawned(Wave& wave);
    void SetWaveToSpawnedRPC(int waveIdx);

    void Describe(engine::Fields& f);

private:
    enum SpecialKind { speeder, bigOne };
    const UnitCreep* Special(std::size_t kind) const;

    engine::Routine SpawnSubWave(int waveIdx, std::size_t subWaveIdx, float missed);
    void SetUp(const Wave& wave, SubWave& subWave);
    void SetUpForDuel(const Wave& wave, SubWave& subWave);
    bool StartsLate(const Path& path) const;
    void ChooseBoss(SubWave& subWave, int index, float baseSpeed);
    void SubWaveEnded(Wave& wave);
    void SpawnDuelCreep(const Wave& wave, const SubWave& subWave);
    const UnitCreep* SpecialCreepFor(const Wave& wave, bool isPlayer) const;
    void SpawnCoopCreep(const Wave& wave, const SubWave& subWave, int index);

    SpawnManager& manager;
    bool spawning = false;
    double beganAt = 0;
    int subSpawning = 0; ///< Sub-waves that still run.
    int bossRoundSpecialCreepCount = 0;
    bool hadSpecialCreep[2] = {}; ///< In this wave, on each side.
};

} // namespace TDCore
