#pragma once

#include "game/battle/waves/creeps/CreepValues.h"

namespace TDCore {

class Path;
struct SubWave;
class UnitCreep;

/// Makes every creep of a match and counts it on its wave. The master works out its numbers; both devices then make it
/// from those in the same way. On a guest each call here makes nothing and answers none.
class CreepFactory {
public:
    int totalCreepCount = 0;

    /// With the numbers of a sub-wave; without one, with those of its kind.
    UnitCreep* SpawnUnit(const UnitCreep& kind, int waveIdx, Path& path, const SubWave* subWave, float hpMul = 1);
    /// At the start of a path.
    UnitCreep* Spawn(const UnitCreep& kind, const CreepValues& values, int waveIdx, Path& path);
    /// A little before or behind another creep, whose way it goes on.
    UnitCreep* SpawnBeside(UnitCreep& mother, const UnitCreep& kind, const CreepValues& values);
};

} // namespace TDCore
