#pragma once

/// What analytics hear of the program and its device.
namespace Report {

void NotEnoughSpace();
void BatteryDrained(int minutes, float drain, float level);
/// By the store's own dialog, or by the game's panel.
void RatingAsked(bool byStore);
void StoreReviewStarted(bool succeeded);

} // namespace Report
