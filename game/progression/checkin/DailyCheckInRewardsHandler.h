#pragma once

#include "game/goods/Goods.h"

#include <optional>
#include <vector>

class CatalogCheck;

using DailyCheckInRewardInfo = RewardLine;

/// The rewards of a season, sorted by day.
struct DailyCheckInRewards {
    std::vector<DailyCheckInRewardInfo> rewards;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
};

/// Lets the player claim one reward per day (UTC), in the order of the list. Staying away skips no reward. The list
/// starts over with each season.
class DailyCheckInRewardsHandler {
public:
    static bool IsEnabled();
    /// Returns the rewards for the player's current arena, without those that can't be given there.
    static const std::vector<DailyCheckInRewardInfo>& Gifts();
    /// Returns the next day to claim, starting at 0, or nothing if the player has claimed them all.
    static std::optional<int> NextDay();
    static bool IsDailyRewardAvailable();
    /// Claims a reward. Returns false unless it is the next one and the player can claim a reward today.
    static bool RequestReward(int uniqueId);
};
