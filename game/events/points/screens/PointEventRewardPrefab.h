/*
 * Declares the tile for a point event's reward, which SetRewardInfo must fill before the reward
 * can be requested.
 */
#pragma once

#include "game/events/points/PointEventInfoHandler.h"
#include "game/ui/rewards/BaseRewardPrefab.h"

/// One reward of a point event.
class PointEventRewardPrefab : public BaseRewardPrefab {
public:
    void SetRewardInfo(const PointEventInfoHandler& ofEvent, int index);

protected:
    void SetChestDisplay(Chests::ChestType chestType) override;
    bool RewardRequestHandler() override;
    bool IsLocked() const override { return false; }
    LocText CannotReceive() const override { return "PointEventCannotReceive"; }

private:
    // A copy, so the tile doesn't depend on the lifetime of the caller's handler. Empty until
    // SetRewardInfo.
    std::optional<PointEventInfoHandler> event;
};
