/*
 * Gives rewards and keeps the lists of ids that were already claimed. A claim checks the
 * connection and the list, prepares the reward, notes the id, gives the goods, then saves and
 * tells listeners. The trophy road, the check-in and other topics share this path and differ in
 * the list and source they pass. Rewards without a claim skip the list but are prepared and
 * reported in the same way.
 */
#include "game/persistence/record/topics/RewardClaims.h"

#include "game/core/NbGameManager.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ClaimFields.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"

namespace {
/// A reward that is claimed without a connection could be claimed again on another device.
bool IsConnected() { return NbGameManager::ConnectionCheck(); }
} // namespace

bool RewardClaims::AddReward(const RewardLine& line, RewardSource source) {
    // Preparing and giving are separate steps: an empty function means that the reward can't be
    // given, and then nothing is saved or reported.
    const RewardKind::Give give = RewardKind::Prepare(line, source);
    if (give) Tell({source, line, give()});
    return give != nullptr;
}

void RewardClaims::Tell(const GrantedReward& granted) {
    // Set before saving, so that the check-in time and the claimed id are stored together.
    if (granted.source == RewardSource::DailyCheckIn) Info().claims.lastDailyCheckInTicks = Now();
    Save();
    UserData::OnRewardGranted(granted);
}

// `claimed` must be a list within the record, because the save in `Tell` is what makes the claim
// last.
bool RewardClaims::Claim(std::vector<int>& claimed, int id, const RewardLine& line, RewardSource source, int step) {
    if (!IsConnected() || Contains(claimed, id)) return false;
    const RewardKind::Give give = RewardKind::Prepare(line, source);
    // Leaves before the id is added, so a reward that can't be given remains open.
    if (!give) return false;
    claimed.push_back(id);
    try {
        Tell({.source = source, .line = line, .goods = give(), .step = step});
    } catch (...) { // the player can claim it again
        // The check at the start ruled out an earlier entry with this id, so this removes just the
        // one added above.
        std::erase(claimed, id);
        throw;
    }
    return true;
}

// ---------------------------------------------------------------- trophy road

bool RewardClaims::HasReceivedReward(int uniqueId) const {
    return Contains(Info().claims.trophyRewardsProgress, uniqueId);
}
int RewardClaims::ClaimedTrophyRewardsCount() const {
    return static_cast<int>(Info().claims.trophyRewardsProgress.size());
}

bool RewardClaims::RequestReward(const TrophyRewardInfo& reward) {
    if (!Claim(Info().claims.trophyRewardsProgress, reward.uniqueID, reward, RewardSource::TrophyRoad, reward.trophy))
        return false;
    UserData::OnTrophyRewardChange();
    return true;
}

// ---------------------------------------------------------------- check-in and referrals

bool RewardClaims::HasReceivedCheckInReward(int uniqueId) const {
    return Contains(Info().claims.dailyCheckInProgress, uniqueId);
}
const std::vector<int>& RewardClaims::DailyCheckInProgress() const { return Info().claims.dailyCheckInProgress; }
std::int64_t RewardClaims::LastDailyCheckInTicks() const { return Info().claims.lastDailyCheckInTicks; }

bool RewardClaims::RequestDailyCheckInReward(const RewardLine& reward, int day) {
    return Claim(Info().claims.dailyCheckInProgress, reward.uniqueID, reward, RewardSource::DailyCheckIn, day);
}

void RewardClaims::ResetDailyCheckinRewardProgress() {
    Info().claims.dailyCheckInProgress.clear();
    // -1 means that there was no check-in yet. A new season starts with the same value.
    Info().claims.lastDailyCheckInTicks = -1;
    Save();
}

bool RewardClaims::RequestReferralReward(RewardLine reward) {
    // `reward` is a copy, so setting the arena doesn't affect the caller's reward.
    reward.rewardArena = user.Arena();
    return IsConnected() && AddReward(reward, RewardSource::ReferralReward);
}
