#pragma once

namespace engine {
class SceneObject;
}

/// Asks the player for a rating: first with the game's own panel, later with the store's.
namespace RatingPrompt {

/// The panel goes below this object.
void ShowRatePopup(engine::SceneObject& canvas);
void StartStoreReview();

} // namespace RatingPrompt
