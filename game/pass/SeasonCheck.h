#pragma once

#include "engine/core/Event.h"
#include "game/persistence/record/topics/SeasonRollover.h"

#include <functional>
#include <optional>

/// Turns the season when the menu opens, and keeps the news of it until the player has been told.
namespace SeasonCheck {

void CheckSeasonEnd();
/// False in a break between two seasons.
bool SeasonActive();

/// When the running season ends, in UTC ticks. The list of seasons says it, unless a test does.
extern std::function<std::int64_t()> seasonEndTimeTicks;
/// The categories of the quests that are done: some can't be, early in a month.
inline std::function<std::vector<int>()> completeQuestCategories;

// The news is stored in one commit with the change, so neither a lesson nor the game's end loses it.
bool IsSeasonEndUnseen();
void MarkSeasonEndSeen();
std::optional<NewSeasonInfo> UnseenNewSeason();
void MarkNewSeasonSeen();

} // namespace SeasonCheck
