#pragma once

#include "game/ui/rewards/BaseRewardPrefab.h"

struct BattlePassRewardInfo;

/// A reward of the pass. Tapping a reward that can be claimed claims all such rewards.
class BattlePassRewardVis : public BaseRewardPrefab {
public:
    void SetRewardInfo(const BattlePassRewardInfo& reward, bool receivable, bool finalTier);

protected:
    bool BeforeReceiveCheck() override;
    bool RewardRequestHandler() override;
    bool IsLocked() const override;
    LocText CannotReceive() const override { return "txtGetMoreHeartsToUnlock"; }

private:
    bool isPremium = false;
    int uniqueID = 0;
};
