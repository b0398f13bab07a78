#pragma once

#include "game/persistence/record/RecordTopic.h"
#include "game/goods/GrantedReward.h"

struct TrophyRewardInfo;

/// Claims of rewards: each is given once, and none without a connection.
class RewardClaims : RecordTopic {
public:
    explicit RewardClaims(UserData& user) : RecordTopic(user) {}

    /// Gives a reward that needs no claim. False when it can't be given.
    bool AddReward(const RewardLine& line, RewardSource source);
    /// Gives a reward unless its id is in the list, and adds it there. The step is for the reports: see
    /// `GrantedReward`.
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

    /// For a friend who came; its chest is of the player's arena.
    bool RequestReferralReward(RewardLine reward);

private:
    void Tell(const GrantedReward& granted);
};
