#pragma once

#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/ui/rewards/BaseRewardPrefab.h"

/// The tile of a reward for trophies.
class ArenaRoadRewardVis : public BaseRewardPrefab {
public:
    /// Claims the reward, and possibly others. Returns whether any was claimed.
    std::function<bool()> rewardHandler;

    void SetRewardInfo(const TrophyRewardInfo& info, bool receivable);

protected:
    bool RewardRequestHandler() override;
    bool IsLocked() const override { return false; }
    LocText CannotReceive() const override;

private:
    TrophyRewardInfo rewardInfo;
};
