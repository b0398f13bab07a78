#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

struct MatchOutcome;

/// A match as the history stores it.
struct MatchData {
    struct Side {
        std::string name;
        int trophies = 0; ///< After the match for the player, before it for the other side.
        int life = 0;
        int exp = 0, loadout = 0; ///< Both come from `UnitLevel::towerLevel`.
        float crit = 0;
        /// One entry for each card of the deck. Levels are those that players see.
        std::vector<int> towerIDs, towerLevels, towerPerks;
        std::vector<int> performanceID, towerPercent; ///< One entry for each card that dealt damage.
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

    /// Describes the match that has just ended. Needs the result in the player's record. Without the match's scene,
    /// there are no statistics.
    static MatchData OfEndedMatch(const MatchOutcome& outcome, int waveIndex);
    void Describe(engine::Fields& f);
};
