#pragma once

#include "engine/scene/Component.h"

struct TrophyRewardInfo;

/// A column of `TrophyReward`: a reward or an arena, with the required trophies below it.
class TrophyRewardPrefab : public engine::Component {
public:
    void SetRewardPrefabInfo(const TrophyRewardInfo& reward);
    void SetAsArenaThreshold(int arena, int trophies);

private:
    void ShowStop(int trophies);
};
