#pragma once

/// Analytics reports about the program and its device.
namespace Report {

void NotEnoughSpace();
void BatteryDrained(int minutes, float drain, float level);
/// `byStore` is true if the store's own dialog asked, and false if the game's panel did.
void RatingAsked(bool byStore);
void StoreReviewStarted(bool succeeded);

} // namespace Report
