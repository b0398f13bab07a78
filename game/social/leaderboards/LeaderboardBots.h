#pragma once

#include "game/social/leaderboards/LeaderboardEntryData.h"

#include <vector>

/// Puts a bot a little behind each of the best few entries, for the eye alone. Both lists begin with the fewest
/// trophies. A bot has the same deck on every device.
std::vector<LeaderboardEntryData> AddBotsToLeaderboard(const std::vector<LeaderboardEntryData>& players);
