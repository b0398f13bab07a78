#pragma once

#include <cstdint>
#include <vector>

/// The season's pass.
struct PassFields {
    std::vector<int> battlePassFreeProgress, battlePassPremiumProgress;
    bool isVip = false;
    int plusTiers = 0; ///< Tiers that were bought with this season's pass.
    int lastRolloverFinished = 0;
    int currentBattlePassSeason = 0;
    int battlePassPoints = 0, battlePassPointsToday = 0;
    std::int64_t battlePassDayTimestampTicks = 0;
    int bonusCoinsPaid = 0; ///< Coins that the bonus bank has already paid, if a wrong clock ended the season early.
};
