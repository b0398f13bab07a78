#pragma once

namespace TDCore {

class UnitTower;

class NukeLaunch {
public:
    /// Launches a rocket from the tower at the foremost creep in range, if there is one. Each device chooses the target
    /// itself. The tower may be removed right after this call.
    static void SpawnNuke(const UnitTower& tower);
};

} // namespace TDCore
