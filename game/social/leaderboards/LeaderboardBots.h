#pragma once

#include "game/social/leaderboards/LeaderboardEntryData.h"

#include <vector>

/// Adds a bot slightly behind each of the best few entries, for display only. Both lists are sorted by trophies, lowest
/// first. A bot has the same deck on every device.
std::vector<LeaderboardEntryData> AddBotsToLeaderboard(const std::vector<LeaderboardEntryData>& players);
