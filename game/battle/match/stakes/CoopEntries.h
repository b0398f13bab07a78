#pragma once

#include "engine/core/DateTime.h"

/// The player's daily allowance of co-op matches.
class CoopEntries {
public:
    /// An experiment: if 1, entries are refilled at midnight UTC, otherwise a day after the last refill.
    static constexpr const char* EXP_REFRESH_MODE = "coopRefreshMode";

    static int Count();
    static int Maximum();
    static bool IsFull() { return Count() >= Maximum(); }

    /// Adds `by` entries, but never goes above the maximum or below 0.
    static void IncreaseCoopCount(int by);
    /// Refills the entries if the time of `NextRefresh` has come.
    static void RefreshIfDue();
    static engine::DateTime NextRefresh();
};
