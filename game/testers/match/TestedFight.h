#pragma once

/// Rules for testers' options that change a running fight.
namespace TestedFight {

/// Returns whether a fight is running in which no other player takes part.
bool MayChange();
/// Returns false if the fight may not be changed. Otherwise, aborts its recording, which is then never uploaded.
bool BeginChange();

} // namespace TestedFight
