#pragma once

/// Ways to start a tutorial match.
namespace TutorialStart {

/// Starts the match that a lesson has queued for the menu, or a tutorial duel that the player hasn't completed.
void CheckForTutorial();
/// With `isFirstTutorial`, starts an ordinary duel. Otherwise, starts Orrin's duel.
void InitTutorialOne(bool isFirstTutorial);
/// Repeats a tutorial match, without rewards.
void Replay(bool isCoop);

} // namespace TutorialStart
