#pragma once

#include "engine/core/DateTime.h"

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// The name and dates of the current season. The list has one for each month, and repeats every year. All functions use
/// the game's clock, so they stay correct even if the game is never closed. `Seasons` has numbers that never repeat.
class SeasonManager {
public:
    struct SeasonData {
        int SeasonNumber = 0;
        std::string SeasonName; ///< In English. Players see the text with the tag "Season" + number.
        std::int64_t SeasonEndTimeTicks = 0, SeasonStartTimeTicks = 0; ///< `InYearOf` corrects the year.

        /// Returns the season with the years for `now`. Over New Year, it begins or ends in another year.
        SeasonData InYearOf(engine::DateTime now) const;
        void Describe(engine::Fields& f);
    };
    struct SeasonList {
        std::vector<SeasonData> Seasons;

        void Describe(engine::Fields& f);
        void Audit(CatalogCheck& check) const;
    };

    /// Returns the month, 1 to 12.
    static int GetSeasonNumber();
    // These return an empty text or 0 if the list has no season for this month.
    static std::string GetSeasonName();
    static std::int64_t GetSeasonStartTimeTicks();
    static std::int64_t GetSeasonEndTimeTicks();
};
