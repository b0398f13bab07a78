#pragma once

#include "engine/core/Routine.h"
#include "game/battle/waves/Wave.h"

namespace TDCore {

class SpawnManager;

/// Spawns the creeps of a wave that has begun: each sub-wave gets its values and then sends one creep after the other.
/// A guest does the same without creating creeps, so that it could take over.
class WaveSpawner {
public:
    explicit WaveSpawner(SpawnManager& manager) : manager(manager) {}

    // The first four lists have one entry for each boss round of a duel. Of these four, waves with a row in
    // `WaveTables` only use `specialCreepStartWave`.
    std::vector<int> creepHPBase, creepHPIncrement;
    std::vector<int> specialCreepStartWave, specialCreepWaveFrequencyList;
    std::vector<TemplateOf<UnitCreep>> specialCreeps; ///< The speeder, then the big one.
    /// In each wave, one of the boards gets its creeps half a spacing late, and the boards take turns. If true, this is
    /// the player's board in waves with an odd index. Drawn for each match.
    bool delayPlayerSpawnFirst = false;

    /// Starts a wave. A guest that returns joins it `secondsOut` seconds after its start, where the master is by now.
    void Start(Wave& wave, float secondsOut = 0);
    bool IsSpawning() const { return spawning; }
    /// Returns the seconds since the start of the last wave.
    float SecondsOut() const;
    /// For training: spawns the next wave's creeps now, with smaller gaps and `creepCount` more in each sub-wave.
    void SpawnAdditionalCreeps(int creepCount);
    /// Makes the special creeps, which take turns, begin with the first one again.
    void BeginBossRound() { bossRoundSpecialCreepCount = 0; }
    /// Returns whether the lists above add special creeps to this wave of a duel.
    bool PVPSpecialCreep(const Wave& wave) const;

    /// Spawns the creep at this position of a sub-wave. A special creep can join it or take its place.
    void SpawnProperCreep(const Wave& wave, const SubWave& subWave, int index);
    /// Marks the wave as completely spawned. The master does this on both devices.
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
    int subSpawning = 0; ///< Sub-waves that are still running.
    int bossRoundSpecialCreepCount = 0;
    bool hadSpecialCreep[2] = {}; ///< Whether this wave has had a special creep, for each side.
};

} // namespace TDCore
