#pragma once

#include "game/core/texts/LocText.h"

struct ArenaRoadSectionInfo;
struct TrophyRewardInfo;

/// Texts about steps of the road that the player hasn't reached.
namespace RoadTexts {

/// Says how many trophies are missing or, if there are enough, how much critical damage the step requires.
LocText Missing(const ArenaRoadSectionInfo& step);
/// Says how many more wins the step requires. If the player has enough trophies, returns the same text as `Missing`.
LocText Advice(const ArenaRoadSectionInfo& step);
/// Says what a reward requires. Shown when the player taps it too early.
LocText UnlocksAt(const TrophyRewardInfo& reward);

} // namespace RoadTexts
