/*
 * Plain data without methods; the lists start empty and both tick values start at 0.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Rewards that the player has taken.
struct ClaimFields {
    std::vector<int> trophyRewardsProgress;
    std::vector<int> dailyCheckInProgress;
    std::int64_t lastDailyCheckInTicks = 0;
    std::int64_t lastDailySpinTicks = 0;
    std::vector<std::string> redeemedPromoCode;
};
