#pragma once

#include "game/challenge/ChallengeDate.h"

#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// The settings of the daily challenge.
struct GameSettings {
    int startDay = 0, startMonth = 0, startYear = 0; ///< The calendar begins with this day's month.
    std::vector<int> calendarRankLevelUp;            ///< The medals per month that each rank requires.
    std::string textAssetOneCard, textAssetThreeCards;

    /// Throws if the content has no settings.
    static const GameSettings& Instance();
    ChallengeDate StartDate() const { return {startYear, startMonth, startDay}; }

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
};
