#pragma once

#include "game/goods/Goods.h"

#include <optional>
#include <vector>

class CatalogCheck;

using DailyCheckInRewardInfo = RewardLine;

/// The gifts of a season, in the order of their days.
struct DailyCheckInRewards {
    std::vector<DailyCheckInRewardInfo> rewards;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
};

/// One gift for each day (UTC) on which the player comes, in the order of the list. A day is the number of a claim, not
/// a date, so staying away loses nothing. A new season begins the list anew.
class DailyCheckInRewardsHandler {
public:
    static bool IsEnabled();
    /// For the arena that the player is in now, without those that can't be given there.
    static const std::vector<DailyCheckInRewardInfo>& Gifts();
    /// From 0. None when he has had them all.
    static std::optional<int> NextDay();
    static bool IsDailyRewardAvailable();
    /// False unless it is the next gift, and its day has come.
    static bool RequestReward(int uniqueId);
};
