#pragma once

#include "engine/scene/Component.h"

#include <vector>

struct BattlePassTier;

/// The bar at the bottom of the pass. Shows a featured reward further along the track, or offers the premium track to
/// players who have reached their daily limit.
class BattlePassFeatureBar : public engine::Component {
public:
    void UpdateFeatureBar(const std::vector<BattlePassTier>& tiers, int tierInView);
    /// Returns -1 if no reward is shown.
    int CurrentRewardTier() const { return shownTier; }

private:
    int shownTier = -1;
};
