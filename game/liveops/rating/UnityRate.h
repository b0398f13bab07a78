#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// Decides when the player may be asked for a rating: not too early, not too often, and never again once it was given.
namespace UnityRate {

/// Whether the player may be asked now, however far he has come.
bool BaseCheck();
/// The metric is how far he has come. It must reach the published threshold.
bool Check(std::int64_t metric);
bool Check(const std::function<bool(std::int64_t threshold)>& condition);

/// He gave the game's own panel enough stars; from then on the store asks.
bool IsFakeReviewPopupShownAndroid();
void SetFakeReviewPopupShownAndroid();
/// How often the store has asked.
int RatePopupCount();
void CountPopup();

void AskLater();
void RegisterUserRated();
void DisableRate();
/// Opens the game's page in the store, and never asks again.
void SendToRating(const std::string& link);
/// As if he had never been asked.
void ResetHistory();

} // namespace UnityRate
