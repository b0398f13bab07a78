#pragma once

/// What all lines that reach into a running fight obey.
namespace TestedFight {

/// One runs, and no second player is in it.
bool MayChange();
/// False when it may not. Otherwise the fight is no true recording from now on, and is never uploaded.
bool BeginChange();

} // namespace TestedFight
