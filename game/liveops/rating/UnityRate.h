#pragma once

#include <cstdint>

/// Decides when the player may be asked for a rating: not too early, not too often, and never again once it was given.
namespace UnityRate {

/// Whether the player may be asked now. The metric is how much has been played.
bool Check(std::int64_t metric);
/// The game's own question has been shown once; from then on the store's is.
bool IsFakeReviewPopupShownAndroid();
void SetFakeReviewPopupShownAndroid();
void CountPopup();
void AskLater();
void RegisterUserRated();

} // namespace UnityRate
