#pragma once

#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Fields;
}

/// What is stored of the daily challenge, besides the medals. Times are UTC ticks, and 0 is never. A `date` is what
/// `ChallengeDate::FormatAsSaveKey` answers.
struct DailyChallengeUserInfo {
    static constexpr std::size_t keptChallenges = 10;

    struct DCSavedProgress {
        std::int64_t lastPlayedUTCTicks = 0;
        std::string mappingKeyForCalendarIO;
        std::string progress; ///< As the host handed it over.

        void Describe(engine::Fields& f);
    };
    using OldProgress = engine::OrderedMap<std::string, std::string>;

    std::int64_t lastShownDailyChallengeTicks = 0;
    std::int64_t lastCompletedDailyChallengeTicks = 0; ///< Each new day sets it back.
    std::int64_t lastCompletedDailyChallengeTicks_NoReset = 0;
    std::int32_t dailyChallengeWinStreak = 0;
    std::int64_t lastIncreasedWinStreakTicks = 0;
    bool isPortedToNewStructure = false;
    std::int32_t gamesCompletedTotal = 0;
    std::optional<OldProgress> savedDailyChallenges; ///< Of older versions, until it is ported.
    engine::OrderedMap<std::string, DCSavedProgress> savedDailyChallengesWithMeta;

    bool ContainsDate(const std::string& date) const { return savedDailyChallengesWithMeta.contains(date); }
    /// An empty one for a day that has none.
    DCSavedProgress GetValue(const std::string& date) const;
    /// With `removeOldestProgress` a new day takes the place of the one played longest ago, once ten are kept.
    void AddOrUpdate(const std::string& date, const std::string& mappingKey, const std::string& value,
                     bool removeOldestProgress);
    void Remove(const std::string& date);
    /// That day was played now.
    void UpdateTime(const std::string& date);
    void PortToNewDCSaveStructure();
    /// Keeps the ten days that were added last.
    void CleanUpOldSavedFiles();

    void Describe(engine::Fields& f);

private:
    void RemovedOldestSavedDCProgress();
};
