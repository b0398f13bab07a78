/*
 * Grants rewards and makes sure that those with an id are claimed only once. `Rewards::WorkOut`
 * first turns a reward line into a function, and `Grant` then runs it, saves and raises the event.
 * `Claim` adds the connection check and a list of claimed ids in the record. The request methods
 * choose the list and the source, and some raise a further event after success.
 */
#include "game/persistence/record/RewardClaims.h"

#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"

namespace {
/// What is claimed without a connection could be claimed again on another device.
bool IsConnected() { return NbGameManager::ConnectionCheck(); }
} // namespace

// Returns false without changing anything if `WorkOut` finds nothing to give.
bool RewardClaims::AddReward(const RewardLine& line, RewardSource source) {
    const Rewards::Give give = Rewards::WorkOut(line, source);
    if (give) Grant(give, line, source);
    return give != nullptr;
}

void RewardClaims::Grant(const Rewards::Give& give, const RewardLine& line, RewardSource source) {
    GrantedReward granted{source, line};
    // Receives `granted` before the event does, so listeners get it as `give` left it.
    give(granted);
    // Set before `Save`, so that the reward and the time of the check-in are saved together.
    if (source == RewardSource::DailyCheckIn) Info().lastDailyCheckInTicks = Now();
    Save();
    UserData::OnRewardGranted(granted);
}

// Returns false without a connection, for an id already in the list, or if there is nothing to
// give. `claimed` must refer to a list in the record, or the claim isn't saved, and it must stay
// in place while `Grant` runs, because the handler below uses it again.
bool RewardClaims::Claim(std::vector<int>& claimed, int id, const RewardLine& line, RewardSource source) {
    if (!IsConnected() || Contains(claimed, id)) return false;
    const Rewards::Give give = Rewards::WorkOut(line, source);
    if (!give) return false;
    // Added before `Grant`, whose save then contains both the claim and the reward. Added
    // afterwards, the id would miss that save.
    claimed.push_back(id);
    try {
        Grant(give, line, source);
    } catch (...) { // the player can claim it again
        // Removes only the id just added, since the check above ruled out an earlier one. The
        // exception still reaches the caller.
        std::erase(claimed, id);
        throw;
    }
    return true;
}

// ---------------------------------------------------------------- trophy road

bool RewardClaims::HasReceivedReward(int uniqueId) const { return Contains(Info().trophyRewardsProgress, uniqueId); }
int RewardClaims::ClaimedTrophyRewardsCount() const { return static_cast<int>(Info().trophyRewardsProgress.size()); }

bool RewardClaims::RequestReward(const TrophyRewardInfo& reward) {
    if (!Claim(Info().trophyRewardsProgress, reward.uniqueID, reward, RewardSource::TrophyRoad)) return false;
    // Raised only after a successful claim, when the id is already in the list, so listeners find
    // the reward marked as received.
    UserData::OnTrophyRewardChange();
    return true;
}

// ---------------------------------------------------------------- check-in and referrals

bool RewardClaims::HasReceivedCheckInReward(int uniqueId) const {
    return Contains(Info().dailyCheckInProgress, uniqueId);
}
const std::vector<int>& RewardClaims::DailyCheckInProgress() const { return Info().dailyCheckInProgress; }
std::int64_t RewardClaims::LastDailyCheckInTicks() const { return Info().lastDailyCheckInTicks; }

bool RewardClaims::RequestDailyCheckInReward(const RewardLine& reward) {
    return Claim(Info().dailyCheckInProgress, reward.uniqueID, reward, RewardSource::DailyCheckIn);
}

// Empties the list so that the same ids can be claimed again, and sets the time to -1, which no
// real check-in has.
void RewardClaims::ResetDailyCheckinRewardProgress() {
    Info().dailyCheckInProgress.clear();
    Info().lastDailyCheckInTicks = -1;
    Save();
}

// Takes the line by value, because the player's current arena is filled in before the reward is
// worked out.
bool RewardClaims::RequestReferralReward(RewardLine reward) {
    reward.rewardArena = user.Arena();
    return IsConnected() && AddReward(reward, RewardSource::ReferralReward);
}
