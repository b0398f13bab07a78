#pragma once

#include "game/social/leaderboards/LeaderboardEntryData.h"

#include <vector>

/// Adds bots for display only, each slightly behind one of the best players that bots may imitate. The given and the
/// returned list are sorted by trophies, lowest first. A bot has the same deck on every device.
std::vector<LeaderboardEntryData> AddBotsToLeaderboard(const std::vector<LeaderboardEntryData>& players);
