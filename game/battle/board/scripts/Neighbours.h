#pragma once

#include "game/battle/board/TowerType.h"

#include <span>
#include <vector>

namespace TDCore {

class UnitTower;

/// Finds adjacent towers. On a board, these are on the four nodes around a tower, never diagonal. While a bot considers
/// another position for a tower, that position counts. These functions change nothing.
namespace Neighbours {

bool AreAdjacent(const UnitTower& a, const UnitTower& b);
/// Returns the adjacent towers and the tower itself, in the order they were built.
std::vector<UnitTower*> GetAdjacentTowers(const UnitTower& tower);
/// Returns how many of `GetAdjacentTowers` are of these kinds, or how many stars they have if `countLevels` is set.
int NumAdjacentTowerTypes(const UnitTower& tower, std::span<const TowerType> kinds, bool countLevels);
/// Returns the tower and all towers of its card that it touches, directly or through others of that card.
std::vector<UnitTower*> GetChainedTowers(UnitTower& tower);
/// Returns the neighbours that a support tower gives its effects to.
std::vector<UnitTower*> GetSupportedTowers(const UnitTower& support);

} // namespace Neighbours
} // namespace TDCore
