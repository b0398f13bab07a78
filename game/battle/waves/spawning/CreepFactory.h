#pragma once

#include "game/battle/waves/creeps/CreepValues.h"

namespace TDCore {

class Path;
struct SubWave;
class UnitCreep;

/// Creates every creep of a match and counts it in its wave. The master calculates a creep's values, from which both
/// devices create it in the same way. On a guest, these functions create nothing and return nullptr.
class CreepFactory {
public:
    int totalCreepCount = 0;

    /// Spawns a creep with the values of a sub-wave, or of its kind if there is none.
    UnitCreep* SpawnUnit(const UnitCreep& kind, int waveIdx, Path& path, const SubWave* subWave, float hpMul = 1);
    /// Spawns a creep at the start of a path.
    UnitCreep* Spawn(const UnitCreep& kind, const CreepValues& values, int waveIdx, Path& path);
    /// Spawns a creep slightly in front of `mother` or behind her, and makes it continue on her way.
    UnitCreep* SpawnBeside(UnitCreep& mother, const UnitCreep& kind, const CreepValues& values);
};

} // namespace TDCore
