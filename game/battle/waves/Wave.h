#pragma once

#include "engine/core/Ref.h"
#include "game/battle/units/databases/TemplateOf.h"
#include "game/battle/waves/creeps/CreepValues.h"

#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

class Path;
class UnitCreep;

/// A series of creeps on one path.
struct SubWave {
    TemplateOf<UnitCreep> prefab; ///< If unset, the sub-wave is skipped.
    float delay = 0;              ///< Seconds from the start of the wave.
    int spawnCount = 1;
    float spacing = 1;
    engine::Ref<Path> path; ///< If unset, a random starting path.
    float HP = CreepValues::keep, SH = CreepValues::keep, speed = CreepValues::keep;
    bool overrideRscGain = false;
    RscGain rscGain{};

    float GetSpawnDuration() const { return delay + spacing * static_cast<float>(spawnCount); }
    /// If the hit points have overflowed, sets them to the most that a creep can have.
    void LimitHP();
    void Describe(engine::Fields& f);
};

/// A wave of creeps. Its sub-waves run in parallel.
struct Wave {
    int waveIdx = -1;
    std::vector<SubWave> subWaveList{SubWave()};
    float timeToNextWave = 1; ///< The length of the countdown to the next wave, in seconds. Unused in co-op.
    bool isBossWave = false;
    int maxSpawnDeviation = 0, spawnDeviation = 0; ///< Extra base creeps per sub-wave: the limit and the number drawn.

    // The rewards for clearing the wave.
    RscGain rscGainOnCleared{};
    int perkRscGainOnCleared = 0, abilityRscGainOnCleared = 0, lifeGainOnCleared = 0;

    /// The state of the wave on one board.
    struct Side {
        int activeUnitCount = 0;
        bool cleared = false; ///< The side has cleared the wave and was paid.
        bool clean = true;    ///< No creep has reached the end.
    };
    Side player, opponent;
    bool spawned = false; ///< All sub-waves have finished spawning.
    /// True if the master has spawned the whole wave. This device then spawns no more of it, even if it becomes the
    /// master.
    bool spawnedElsewhere = false;
    Side& On(bool isPlayer) { return isPlayer ? player : opponent; }
    const Side& On(bool isPlayer) const { return isPlayer ? player : opponent; }

    float GetSpawnDuration() const;
    void SetSpawnDeviation();
    /// Returns whether the wave has spawned completely and has no creeps left on that board.
    bool CheckClear(bool isPlayer) const { return spawned && On(isPlayer).activeUnitCount < 1; }
    bool CheckClearOnBothBoards() const { return CheckClear(true) && CheckClear(false); }
    bool IsCleared(bool isPlayer) const { return On(isPlayer).cleared; }
    /// Marks the wave as cleared by this side, and pays the side.
    void Cleared(bool isPlayer);

    // For scripted matches: these change all sub-waves. An index is a position in the list of starting paths or kinds
    // of creep. An index beyond its end means the last entry, and one below 0 changes nothing.
    void InitVars();
    void AssignSubwavePath(int index);
    void AssignSubwaveCreep(int index);
    void AssignSubwaveCount(int count);
    void AssignSubwaveSpacing(float spacing);
    void AssignSubwaveHP(float hp);

    void Describe(engine::Fields& f);
};

} // namespace TDCore
