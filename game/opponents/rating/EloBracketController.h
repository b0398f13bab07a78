#pragma once

#include "game/core/singletons/StrictSingleton.h"
#include "game/opponents/rating/EloRankings.h"

#include <deque>

namespace DynamicDifficulty {

/// Follows the player's rating through the divisions, and keeps its moves for a bar that plays them back.
class EloBracketController : public StrictSingleton<EloBracketController> {
public:
    using Division = const EloRankings::EloDivision*;
    struct EloChange {
        Division division; ///< None for the first move of a rating outside all divisions.
        float from, to;
    };

    inline static engine::Event<Division> OnBracketChange;
    inline static engine::Event<Division, int /*oldProgress*/, int /*newProgress*/> OnBracketProgressChange;
    std::deque<EloChange> UnprocessedEloChanges;
    std::pair<Division, int> LastVisualState{}; ///< What the bar showed last.

    Division CurrentBracket() const { return lastRanking; }
    float CurrentElo() const { return oldElo; }
    // The neighbours of a division, or of the current one. Where there is none, the current one.
    Division GetNextElo(Division division = nullptr) const;
    Division GetPreviousElo(Division division = nullptr) const;
    /// Points that losing the running game would cost.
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
