#pragma once

namespace SeasonNews {

/// Tells the player that the season is over, and when the next one begins.
void ShowSeasonEnd();

} // namespace SeasonNews
