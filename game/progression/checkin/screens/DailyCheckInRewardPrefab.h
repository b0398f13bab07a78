/*
 * Ties the shared reward tile to the daily check-in: the base class supplies the display, and the
 * overrides send the gift's uniqueID with the request and keep the tile from ever being locked.
 */
#pragma once

#include "game/progression/checkin/DailyCheckInRewardsHandler.h"
#include "game/ui/rewards/BaseRewardPrefab.h"

/// Shows the reward of one day.
class DailyCheckInRewardPrefab : public BaseRewardPrefab {
public:
    void SetRewardInfo(const DailyCheckInRewardInfo& info, int day);
    void UpdateState(bool isNextDay, bool hasDayCome);

protected:
    bool RewardRequestHandler() override { return DailyCheckInRewardsHandler::RequestReward(gift.uniqueID); }
    bool IsLocked() const override { return false; }
    LocText CannotReceive() const override { return "DailyCheckInCannotReceive"; }

private:
    DailyCheckInRewardInfo gift;
};
