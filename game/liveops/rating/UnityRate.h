#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// Decides when to ask for a rating: not too early, and not too often.
namespace UnityRate {

/// Returns whether the player can be asked now, regardless of their progress.
bool BaseCheck();
/// `metric` measures the player's progress. It must reach the published threshold.
bool Check(std::int64_t metric);
bool Check(const std::function<bool(std::int64_t threshold)>& condition);

/// Returns whether the player gave enough stars in the game's own panel. From then on, the store asks.
bool IsFakeReviewPopupShownAndroid();
void SetFakeReviewPopupShownAndroid();
/// Returns the number of attempts to have the store ask.
int RatePopupCount();
void CountPopup();

void AskLater();
void RegisterUserRated();
void DisableRate();
/// Opens the rating page, and stops asking for a rating.
void SendToRating(const std::string& link);
/// Lets the player be asked again immediately, even after they have rated.
void ResetHistory();

} // namespace UnityRate
