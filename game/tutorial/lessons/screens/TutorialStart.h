#pragma once

/// The ways to start a tutorial match.
namespace TutorialStart {

/// Called when a menu opens. Starts the match that a lesson has queued for this moment, or one that is still missing.
void CheckForTutorial();
/// Starts an ordinary duel, after which the first chest and card are introduced, or Orrin's duel.
void InitTutorialOne(bool isFirstTutorial);
/// Repeats a tutorial match, without rewards.
void Replay(bool isCoop);

} // namespace TutorialStart
