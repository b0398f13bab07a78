/*
 * Connects a reward's tile to the player's record: it tells the base class whether the reward is
 * received or receivable, and passes a claim on to `rewardHandler`.
 */
#include "game/progression/road/screens/ArenaRoadRewardVis.h"

#include "game/persistence/record/UserData.h"
#include "game/progression/road/screens/RoadTexts.h"
#include "game/ui/kit/ClaimMarks.h"

static const engine::Registered<ArenaRoadRewardVis> registeredArenaRoadRewardVis;

void ArenaRoadRewardVis::SetRewardInfo(const TrophyRewardInfo& info, bool receivable) {
    rewardInfo = info;
    GetComponent<ClaimMarks>()->SetPremium(info.trophy >= SeasonRollover::trophyResetLevel);
    SetRewardDisplay(info, UserData::Instance()->HasReceivedReward(info.uniqueID), receivable, info.uniqueID, true);
}

/// Returns whether this tile's own reward was claimed. `rewardHandler` may claim other rewards, too.
bool ArenaRoadRewardVis::RewardRequestHandler() {
    // The handler must be set before a tap arrives, and it runs first, because the record only
    // shows the reward as received after the claim.
    return rewardHandler() && UserData::Instance()->HasReceivedReward(rewardInfo.uniqueID);
}

LocText ArenaRoadRewardVis::CannotReceive() const { return RoadTexts::UnlocksAt(rewardInfo); }
