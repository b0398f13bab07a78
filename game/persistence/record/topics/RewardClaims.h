#pragma once

#include "game/goods/GrantedReward.h"
#include "game/persistence/record/RecordTopic.h"

struct TrophyRewardInfo;

/// Claims rewards, and remembers which ones were claimed. Players with a cloud account need a connection for it.
class RewardClaims : RecordTopic {
public:
    explicit RewardClaims(UserData& user) : RecordTopic(user) {}

    /// Gives a reward that needs no claim. Returns false if it can't be given.
    bool AddReward(const RewardLine& line, RewardSource source);
    /// Gives a reward and adds its id to `claimed`, unless that already contains it. Returns whether the reward was
    /// given. The step is for reports: see `GrantedReward`.
    bool Claim(std::vector<int>& claimed, int id, const RewardLine& line, RewardSource source, int step = 0);

    // The trophy road.
    bool HasReceivedReward(int uniqueId) const;
    bool RequestReward(const TrophyRewardInfo& reward);
    int ClaimedTrophyRewardsCount() const;

    // The daily check-in.
    bool HasReceivedCheckInReward(int uniqueId) const;
    bool RequestDailyCheckInReward(const RewardLine& reward, int day = 0);
    const std::vector<int>& DailyCheckInProgress() const;
    std::int64_t LastDailyCheckInTicks() const;
    void ResetDailyCheckinRewardProgress();

    /// Rewards the player for a referred friend. A chest gets the content of the player's arena.
    bool RequestReferralReward(RewardLine reward);

private:
    void Tell(const GrantedReward& granted);
};
