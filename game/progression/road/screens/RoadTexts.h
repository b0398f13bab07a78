#pragma once

#include "game/core/texts/LocText.h"

struct ArenaRoadSectionInfo;
struct TrophyRewardInfo;

/// Texts about steps of the road that the player hasn't reached.
namespace RoadTexts {

/// Says briefly what is missing.
LocText Missing(const ArenaRoadSectionInfo& step);
/// Says how many wins it takes, or which crit is missing if the trophies suffice.
LocText Advice(const ArenaRoadSectionInfo& step);
/// Returns the answer to a tap on the reward.
LocText UnlocksAt(const TrophyRewardInfo& reward);

} // namespace RoadTexts
