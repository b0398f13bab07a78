#pragma once

#include "game/core/texts/LocText.h"

struct ArenaRoadSectionInfo;
struct TrophyRewardInfo;

/// What the road says about steps that the player hasn't reached.
namespace RoadTexts {

/// What is missing, in a few words.
LocText Missing(const ArenaRoadSectionInfo& step);
/// How many wins it takes.
LocText Advice(const ArenaRoadSectionInfo& step);
/// The answer to a tap.
LocText UnlocksAt(const TrophyRewardInfo& reward);

} // namespace RoadTexts
