#pragma once

#include "game/core/singletons/StrictSingleton.h"
#include "game/opponents/rating/EloRankings.h"

#include <deque>

namespace DynamicDifficulty {

/// Tracks the player's division as the rating changes, and keeps the changes so that a bar can play them back.
class EloBracketController : public StrictSingleton<EloBracketController> {
public:
    using Division = const EloRankings::EloDivision*;
    struct EloChange {
        Division division; ///< Can be null for a rating outside all divisions.
        float from, to;
    };

    inline static engine::Event<Division> OnBracketChange;
    inline static engine::Event<Division, int /*oldProgress*/, int /*newProgress*/> OnBracketProgressChange;
    std::deque<EloChange> UnprocessedEloChanges;
    std::pair<Division, int> LastVisualState{}; ///< The division and rating at the start.

    Division CurrentBracket() const { return lastRanking; }
    float CurrentElo() const { return oldElo; }
    // These return the neighbour of a division, or of the current one if it is null. If there is no neighbour, they
    // return the current one.
    Division GetNextElo(Division division = nullptr) const;
    Division GetPreviousElo(Division division = nullptr) const;
    /// Returns how many points a loss would cost.
    int PredictEloLoss() const;

    void OnCreate() override;

private:
    using Edge = int EloRankings::EloDivision::*;
    Division Touching(Division division, Edge itsEdge, Edge neighboursEdge) const;
    void OnEloUpdate(float newElo);

    Division lastRanking = nullptr;
    float oldElo = -1;
};

} // namespace DynamicDifficulty
