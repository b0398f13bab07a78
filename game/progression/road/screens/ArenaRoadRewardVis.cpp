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

/// `rewardHandler` may claim several rewards, but the tile only depends on its own.
bool ArenaRoadRewardVis::RewardRequestHandler() {
    return rewardHandler() && UserData::Instance()->HasReceivedReward(rewardInfo.uniqueID);
}

LocText ArenaRoadRewardVis::CannotReceive() const { return RoadTexts::UnlocksAt(rewardInfo); }
