#pragma once

#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/UnitTower.h"

#include <span>

namespace TDCore {

class ObservationState;

/// The numbers of Novas on a board at which they are stronger.
inline constexpr std::array requiredSolarTowerCount{1, 4, 7};

inline TowerIDs::TowerID KindOf(const UnitTower& tower) { return TowerIDs::TowerID{tower.PlayerInfoStaticId}; }

/// What a bot assumes about a tower. Where a number is below 0, it uses the tower's real one.
struct Supposed {
    int level = -1;
    int towerCount = -1; ///< The number of towers of its kind.
    bool isRivals = false;
};
/// Returns a rough estimate of a tower's damage per second.
float EstimateSingleTowerDps(const ObservationState& seen, const UnitTower& tower, Supposed supposed = {});
float EstimateBoardDps(const ObservationState& seen, bool side);

/// A tower that could be dropped on another one.
struct TowerPair {
    UnitTower &t1, &t2; ///< The target, and the dragged tower.

    int Count(TowerIDs::TowerID kind) const { return (KindOf(t1) == kind) + (KindOf(t2) == kind); }
    int Count(MergeEffect effect) const { return (t1.mergeEffect == effect) + (t2.mergeEffect == effect); }
    bool AnyTower(TowerIDs::TowerID kind) const { return Count(kind) > 0; }
    bool BothTower(TowerIDs::TowerID kind) const { return Count(kind) == 2; }

    /// Returns whether the board allows the merge and this bot understands it.
    bool IsMergeable() const;
    bool MergeFireNuke() const;
    bool ShouldClone() const;
};

namespace HeuristicReadyTowers {
bool DeckIsReady(std::span<const UnitTower* const> deck);
} // namespace HeuristicReadyTowers

} // namespace TDCore
