#pragma once

#include "engine/scene/Component.h"

struct TrophyRewardInfo;

/// A column of `TrophyReward`: a reward or an arena, above the trophies that it takes.
class TrophyRewardPrefab : public engine::Component {
public:
    void SetRewardPrefabInfo(const TrophyRewardInfo& reward);
    void SetAsArenaThreshold(int arena, int trophies);

private:
    void ShowStop(int trophies);
};
