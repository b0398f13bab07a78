#pragma once

#include "engine/core/DateTime.h"

/// The player's daily allowance of co-op matches.
class CoopEntries {
public:
    static constexpr const char* EXP_REFRESH_MODE = "coopRefreshMode"; ///< 1: they come back at midnight.

    static int Count();
    static int Maximum();
    static bool IsFull() { return Count() >= Maximum(); }

    /// Never beyond the maximum, nor below 0.
    static void IncreaseCoopCount(int by);
    /// Fills them up, if a day has passed since the last time.
    static void RefreshIfDue();
    static engine::DateTime NextRefresh();
};
