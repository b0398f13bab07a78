#pragma once

namespace TDCore {

class UnitTower;

/// Shows that a tower which doesn't shoot has done its work: its card's effect appears at its shoot points, or runs
/// along the road for a tower that reaches all of it.
void FireMiscEffect(UnitTower& tower);
/// The same for what a tower does by the clock.
void FireTimedEffect(UnitTower& tower);

} // namespace TDCore
