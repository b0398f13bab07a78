#pragma once

namespace TDCore {

class UnitTower;

/// Shows that a tower has acted without shooting.
void FireMiscEffect(UnitTower& tower);
/// Like `FireMiscEffect`, but shows that a tower's timed effect has acted.
void FireTimedEffect(UnitTower& tower);

} // namespace TDCore
