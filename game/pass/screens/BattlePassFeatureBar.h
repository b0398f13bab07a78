#pragma once

#include "engine/scene/Component.h"

#include <vector>

struct BattlePassTier;

/// At the foot of the pass: the next featured reward below the tiers in view, or the offer of the premium track to a
/// player who has reached his daily limit.
class BattlePassFeatureBar : public engine::Component {
public:
    void UpdateFeatureBar(const std::vector<BattlePassTier>& tiers, int tierInView);
    /// -1 while it shows no reward.
    int CurrentRewardTier() const { return shownTier; }

private:
    int shownTier = -1;
};
