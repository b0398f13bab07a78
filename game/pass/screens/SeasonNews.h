#pragma once

namespace SeasonNews {

/// Says that the season is over, and when the next one begins.
void ShowSeasonEnd();

} // namespace SeasonNews
