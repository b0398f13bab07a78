#pragma once

namespace TDCore {

class UnitTower;

class NukeLaunch {
public:
    /// Sends a rocket from the tower's place to the foremost creep of its own side that it can reach, if there is one.
    /// Each device aims for itself, so the tower may be gone right after this call.
    static void SpawnNuke(const UnitTower& tower);
};

} // namespace TDCore
