#pragma once

#include "engine/core/DateTime.h"

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// Name and dates of the season that is running. The list has one for each month of the year, and serves every year.
/// All answers follow the game's clock, so they stay true in a game that is never closed. For the number that counts on
/// from year to year see `Seasons`.
class SeasonManager {
public:
    struct SeasonData {
        int SeasonNumber = 0;
        std::string SeasonName; ///< In English; players read the text "Season" + number.
        std::int64_t SeasonEndTimeTicks = 0, SeasonStartTimeTicks = 0; ///< The year in them means nothing.

        /// The same season around that moment. One that runs over New Year begins or ends in another year.
        SeasonData InYearOf(engine::DateTime now) const;
        void Describe(engine::Fields& f);
    };
    struct SeasonList {
        std::vector<SeasonData> Seasons;

        void Describe(engine::Fields& f);
        void Audit(CatalogCheck& check) const;
    };

    /// The month, 1 to 12.
    static int GetSeasonNumber();
    // Empty or 0 when the list has no season for this month.
    static std::string GetSeasonName();
    static std::int64_t GetSeasonStartTimeTicks();
    static std::int64_t GetSeasonEndTimeTicks();
};
