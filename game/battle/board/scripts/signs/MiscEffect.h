#pragma once

namespace TDCore {

class UnitTower;

/// Shows that a tower that doesn't shoot has acted. The effect of its card appears at the tower's shoot points, or
/// travels along the road if the tower attacks a whole area.
void FireMiscEffect(UnitTower& tower);
/// Like `FireMiscEffect`, but shows that a tower's timed effect has acted.
void FireTimedEffect(UnitTower& tower);

} // namespace TDCore
