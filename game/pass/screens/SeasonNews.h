#pragma once

namespace SeasonNews {

/// Tells the player that the season is over and that the next one begins soon.
void ShowSeasonEnd();

} // namespace SeasonNews
