#pragma once

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/UnitTower.h"

#include <span>

namespace TDCore {

class ObservationState;

inline constexpr std::array requiredSolarTowerCount{1, 4, 7}; ///< With so many of them Novas shine.

inline TowerIDs::TowerID KindOf(const UnitTower& tower) { return TowerIDs::TowerID{tower.PlayerInfoStaticId}; }

/// What a bot supposes of a tower. Below 0: as it is.
struct Supposed {
    int level = -1;
    int towerCount = -1; ///< Of its kind.
    bool isRivals = false;
};
/// A rough guess of its damage in a second.
float EstimateSingleTowerDps(const ObservationState& seen, const UnitTower& tower, Supposed supposed = {});
float EstimateBoardDps(const ObservationState& seen, bool side);

/// A tower that could be dropped on another.
struct TowerPair {
    UnitTower &t1, &t2; ///< The target, and the one that is dragged.

    int Count(TowerIDs::TowerID kind) const { return (KindOf(t1) == kind) + (KindOf(t2) == kind); }
    int Count(MergeEffect effect) const { return (t1.mergeEffect == effect) + (t2.mergeEffect == effect); }
    bool AnyTower(TowerIDs::TowerID kind) const { return Count(kind) > 0; }
    bool BothTower(TowerIDs::TowerID kind) const { return Count(kind) == 2; }

    /// Of the merges that the board allows, those that this bot understands.
    bool IsMergeable() const;
    bool MergeFireNuke() const;
    bool ShouldClone() const;
};

namespace HeuristicReadyTowers {
/// Whether the estimates were made for all of these cards.
bool DeckIsReady(std::span<const UnitTower* const> deck);
} // namespace HeuristicReadyTowers

} // namespace TDCore
