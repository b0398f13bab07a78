#pragma once

/// The ways into the tutorial matches.
namespace TutorialStart {

/// As a menu opens: starts the match that a lesson has queued for this moment, or that the player still lacks.
void CheckForTutorial();
/// A duel like any other, after which the first chest and card are shown; or Orrin's duel.
void InitTutorialOne(bool isFirstTutorial);
/// Once more, for nothing.
void Replay(bool isCoop);

} // namespace TutorialStart
