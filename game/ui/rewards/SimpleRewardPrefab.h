#pragma once

#include "game/ui/rewards/BaseRewardPrefab.h"

/// A reward that is only displayed and can't be claimed. Layout "rewards/SimpleReward".
class SimpleRewardPrefab : public BaseRewardPrefab {
public:
    void RedeemButtonClick() override {}

protected:
    bool RewardRequestHandler() override { return false; }
    bool IsLocked() const override { return false; }
    LocText CannotReceive() const override { return {}; }
};
