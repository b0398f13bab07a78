#pragma once

#include "game/challenge/ChallengeDate.h"

#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// The content of the daily challenge's calendar.
struct GameSettings {
    int startDay = 0, startMonth = 0, startYear = 0; ///< The first day that it offers.
    std::vector<int> calendarRankLevelUp;            ///< The medals a month that each rank asks for.
    std::string textAssetOneCard, textAssetThreeCards;

    /// Throws when the content has none.
    static const GameSettings& Instance();
    ChallengeDate StartDate() const { return {startYear, startMonth, startDay}; }

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
};
