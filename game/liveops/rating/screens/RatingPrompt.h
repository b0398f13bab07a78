#pragma once

namespace engine {
class SceneObject;
}

/// Asks the player for a rating: first with the game's own panel, later with the store's.
namespace RatingPrompt {

/// The last match has pleased the player: the menu may ask.
inline bool checkRateOnReturnToMenu = false;
/// Queues the question among the menu's popups. Unless it is forced, only when the player may be asked.
void ShowRateDialog(engine::SceneObject& canvas, bool forceStoreOpen);

/// The panel goes below this object, or else onto a canvas of its own.
void ShowRatePopup(engine::SceneObject* canvas);
/// One above all others, in any scene. It takes the place of an earlier one.
engine::SceneObject& CreateRateCanvas();
void StartStoreReview();

} // namespace RatingPrompt
