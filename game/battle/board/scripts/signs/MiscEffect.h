#pragma once

namespace TDCore {

class UnitTower;

/// Shows that a tower that doesn't shoot has acted. The effect of its card appears at the tower's shoot points, or runs
/// along the road if the tower reaches all of it.
void FireMiscEffect(UnitTower& tower);
/// Shows in the same way that a tower's timed effect has acted.
void FireTimedEffect(UnitTower& tower);

} // namespace TDCore
