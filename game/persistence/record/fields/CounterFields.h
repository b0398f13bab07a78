#pragma once

#include "game/persistence/record/fields/UserRecords.h"

#include <cstdint>

/// Mostly counts, such as those of wins and chests, and the match statistics.
struct CounterFields {
    int winCount = 0, lossCount = 0, winStreak = 0;
    int dailyWinCount = 0;
    std::int64_t dailyWinTimestampTicks = 0;
    int easyMatchupsRemaining = 0;
    int cpuGKLevel = 0;
    UserRecords userRecords;

    int currentChest = 0, totalChests = 0;
    int chestUnlocksToday = 0;
    std::int64_t nextDailyChestResetTicks = 0;
    int currentDailyQuestSet = 0, currentWeeklyQuestSet = 0;

    int boostCount = 0, exchangeCount = 0;
    std::int64_t boostTimeStampTicks = 0, exchangeTimeStampTicks = 0;
};
