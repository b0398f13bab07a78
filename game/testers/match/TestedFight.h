#pragma once

/// Rules for all of the testers' options that change a running fight.
namespace TestedFight {

/// Returns whether a fight is running, without a second player.
bool MayChange();
/// Returns false if the fight may not be changed. Otherwise, aborts its recording, which is then never uploaded.
bool BeginChange();

} // namespace TestedFight
