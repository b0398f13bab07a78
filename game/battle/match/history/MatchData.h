#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

struct MatchOutcome;

/// What the history keeps of a match.
struct MatchData {
    struct Side {
        std::string name;
        int trophies = 0; ///< The player's after the match, the opponent's before it.
        int life = 0;
        int exp = 0, loadout = 0; ///< Levels that scale damage.
        float crit = 0;
        std::vector<int> towerIDs, towerLevels, towerPerks; ///< For each card of the deck; levels as they are shown.
        std::vector<int> performanceID, towerPercent;       ///< For each card that dealt damage.
        std::vector<float> towerDamage;
        bool isVip = false;
    };
    bool assigned = false;
    MatchType type = MatchType::New;
    MatchResult result = MatchResult::None;
    int waveCount = 0;
    int trophyDiff = 0;
    int opponentAvatar = 0;
    Side player, opponent;

    /// Once the record has the result, and while the match's scene is still there.
    static MatchData OfEndedMatch(const MatchOutcome& outcome, int waveIndex);
    void Describe(engine::Fields& f);
};
