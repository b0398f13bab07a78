#pragma once

#include "engine/drawing/Picture.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace DynamicDifficulty {

/// The scale on which a player is shown his rating: ranks, each cut into divisions such as "GOLD II".
struct EloRankings {
    struct Ranking {
        std::string name;
        int eloMin = 0, eloMax = 0, divisions = 0;
        std::vector<engine::Picture> rankIcons;
        void Describe(engine::Fields& f);
    };
    struct EloDivision {
        std::string name;
        int number = 0; ///< Within its rank, from 1 at the bottom.
        engine::Picture icon;
        int eloMin = 0, eloMax = 0; ///< The next one begins with `eloMax`.
    };

    std::vector<Ranking> rankings;
    std::vector<EloDivision> EloDivisions;

    /// The table "EloRankings" of the resources; an empty one when there is none.
    static EloRankings& Instance();
    void PopulateDivisions();
    static const char* ToRomanNumeral(int number);
    void Describe(engine::Fields& f);
};

} // namespace DynamicDifficulty
