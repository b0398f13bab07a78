#pragma once

#include "engine/drawing/Picture.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace DynamicDifficulty {

/// The scale on which ratings are shown: ranks that are divided into divisions such as "GOLD II".
struct EloRankings {
    struct Ranking {
        std::string name;
        int eloMin = 0, eloMax = 0, divisions = 0;
        std::vector<engine::Picture> rankIcons;
        void Describe(engine::Fields& f);
    };
    struct EloDivision {
        std::string name;
        int number = 0; ///< The division's number within its rank. The lowest is 1.
        engine::Picture icon;
        int eloMin = 0, eloMax = 0; ///< The division doesn't include `eloMax`.
    };

    std::vector<Ranking> rankings;
    std::vector<EloDivision> EloDivisions;

    /// Returns the table "EloRankings" from the resources, or an empty one if it is missing.
    static EloRankings& Instance();
    void PopulateDivisions();
    static const char* ToRomanNumeral(int number);
    void Describe(engine::Fields& f);
};

} // namespace DynamicDifficulty
