#pragma once

#include "engine/core/Event.h"
#include "game/persistence/record/topics/SeasonRollover.h"

#include <functional>
#include <optional>

/// Starts new seasons, and keeps the news about them until the player has seen it.
namespace SeasonCheck {

void CheckSeasonEnd();
/// Returns false in a break between two seasons.
bool SeasonActive();

/// Returns when the current season ends, in UTC ticks. Reads the list of seasons, unless a test replaces the function.
extern std::function<std::int64_t()> seasonEndTimeTicks;
/// Returns the categories of the player's completed quests. If one of these quests can't be complete this early in the
/// month, the record's season data is from an earlier season.
inline std::function<std::vector<int>()> completeQuestCategories;

bool IsSeasonEndUnseen();
void MarkSeasonEndSeen();
// The news of a new season is saved when it starts, so neither a lesson nor closing the game can lose it.
std::optional<NewSeasonInfo> UnseenNewSeason();
void MarkNewSeasonSeen();

} // namespace SeasonCheck
