#pragma once

#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Fields;
}

/// The stored state of the daily challenge, except for the medals. Times are UTC ticks. Each `date` is in the format
/// of `ChallengeDate::FormatAsSaveKey`.
struct DailyChallengeUserInfo {
    static constexpr std::size_t keptChallenges = 10;

    struct DCSavedProgress {
        std::int64_t lastPlayedUTCTicks = 0;
        std::string mappingKeyForCalendarIO;
        std::string progress; ///< In the challenge's own format.

        void Describe(engine::Fields& f);
    };
    using OldProgress = engine::OrderedMap<std::string, std::string>;

    std::int64_t lastShownDailyChallengeTicks = 0;
    std::int64_t lastCompletedDailyChallengeTicks = 0; ///< Reset to 0 on each new day.
    std::int64_t lastCompletedDailyChallengeTicks_NoReset = 0;
    std::int32_t dailyChallengeWinStreak = 0;
    std::int64_t lastIncreasedWinStreakTicks = 0;
    bool isPortedToNewStructure = false;
    std::int32_t gamesCompletedTotal = 0;
    /// The progress that an older version has stored, until it has been converted.
    std::optional<OldProgress> savedDailyChallenges;
    engine::OrderedMap<std::string, DCSavedProgress> savedDailyChallengesWithMeta;

    bool ContainsDate(const std::string& date) const { return savedDailyChallengesWithMeta.contains(date); }
    /// Returns an empty value if the day has no progress.
    DCSavedProgress GetValue(const std::string& date) const;
    /// With `removeOldestProgress`, a new day replaces the one played longest ago if there are already ten days.
    void AddOrUpdate(const std::string& date, const std::string& mappingKey, const std::string& value,
                     bool removeOldestProgress);
    void Remove(const std::string& date);
    /// Stores that this day was played now.
    void UpdateTime(const std::string& date);
    void PortToNewDCSaveStructure();
    /// Keeps the ten most recently added days.
    void CleanUpOldSavedFiles();

    void Describe(engine::Fields& f);

private:
    void RemovedOldestSavedDCProgress();
};
