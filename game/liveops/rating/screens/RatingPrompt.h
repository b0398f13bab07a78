#pragma once

namespace engine {
class SceneObject;
}

/// Asks the player for a rating: first with the game's own panel, later with the store's.
namespace RatingPrompt {

/// Whether the menu may ask, because the player has enjoyed a match.
inline bool checkRateOnReturnToMenu = false;
/// Adds the question to the menu's popups, if the player can be asked now or `forceStoreOpen` is set.
void ShowRateDialog(engine::SceneObject& canvas, bool forceStoreOpen);

/// Lets the store ask if the player gave enough stars before. Otherwise, shows the game's panel below `canvas`, or on a
/// canvas of its own if that is null.
void ShowRatePopup(engine::SceneObject* canvas);
/// Creates a canvas for the panel, in any scene. It replaces an earlier one.
engine::SceneObject& CreateRateCanvas();
void StartStoreReview();

} // namespace RatingPrompt
