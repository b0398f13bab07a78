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

/// A run of equal creeps on one path.
struct SubWave {
    TemplateOf<UnitCreep> prefab; ///< Without one the sub-wave is skipped.
    float delay = 0;              ///< Seconds from the start of the wave.
    int spawnCount = 1;
    float spacing = 1;
    engine::Ref<Path> path; ///< None: any starting path.
    float HP = CreepValues::keep, SH = CreepValues::keep, speed = CreepValues::keep;
    bool overrideRscGain = false;
    RscGain rscGain{};

    float GetSpawnDuration() const { return delay + spacing * static_cast<float>(spawnCount); }
    /// Hit points that have overflowed, or are about to, become the most that a creep can have.
    void LimitHP();
    void Describe(engine::Fields& f);
};

/// What comes on both boards at one time. Its sub-waves run side by side.
struct Wave {
    int waveIdx = -1;
    std::vector<SubWave> subWaveList{SubWave()};
    float timeToNextWave = 1; ///< Its length: seconds from its start to that of the next.
    bool isBossWave = false;
    int maxSpawnDeviation = 0, spawnDeviation = 0; ///< Extra base creeps: at most, and as drawn.

    // What a side gains by clearing it.
    RscGain rscGainOnCleared{};
    int perkRscGainOnCleared = 0, abilityRscGainOnCleared = 0, lifeGainOnCleared = 0;

    /// How the wave stands on one board.
    struct Side {
        int activeUnitCount = 0;
        bool cleared = false; ///< And paid.
        bool clean = true;    ///< No creep has reached the end.
    };
    Side player, opponent;
    bool spawned = false;          ///< All of its sub-waves have ended.
    bool spawnedElsewhere = false; ///< A master has spawned it all: should this device become one, it adds nothing.
    Side& On(bool isPlayer) { return isPlayer ? player : opponent; }
    const Side& On(bool isPlayer) const { return isPlayer ? player : opponent; }

    float GetSpawnDuration() const;
    void SetSpawnDeviation();
    /// Nothing of it is left on that board, and nothing more will come.
    bool CheckClear(bool isPlayer) const { return spawned && On(isPlayer).activeUnitCount < 1; }
    bool CheckClearOnBothBoards() const { return CheckClear(true) && CheckClear(false); }
    bool IsCleared(bool isPlayer) const { return On(isPlayer).cleared; }
    /// Marks it as cleared and pays the side.
    void Cleared(bool isPlayer);

    // For scripted matches: each changes all sub-waves. An index past the end means the last, one below 0 nothing.
    void InitVars();
    void AssignSubwavePath(int index);
    void AssignSubwaveCreep(int index);
    void AssignSubwaveCount(int count);
    void AssignSubwaveSpacing(float spacing);
    void AssignSubwaveHP(float hp);

    void Describe(engine::Fields& f);
};

} // namespace TDCore
