#pragma once

namespace TDCore {

class UnitTower;

/// Shows that a tower that doesn't shoot has acted. The effect of its card appears at the tower's shoot points.
void FireMiscEffect(UnitTower& tower);
/// Like `FireMiscEffect`, but shows that a tower's timed effect has acted. If that affects a whole area, it travels
/// along the road.
void FireTimedEffect(UnitTower& tower);

} // namespace TDCore
