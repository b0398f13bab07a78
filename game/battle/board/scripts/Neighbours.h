#pragma once

#include "game/battle/board/TowerType.h"

#include <span>
#include <vector>

namespace TDCore {

class UnitTower;

/// Who stands next to whom: on the four nodes around, never diagonally. A tower counts where a bot imagines it, if
/// one does. Nothing here changes anything.
namespace Neighbours {

bool AreAdjacent(const UnitTower& a, const UnitTower& b);
/// In the order of building, the tower itself among them.
std::vector<UnitTower*> GetAdjacentTowers(const UnitTower& tower);
/// Those of them that are of one of these kinds, or their stars.
int NumAdjacentTowerTypes(const UnitTower& tower, std::span<const TowerType> kinds, bool countLevels);
/// The tower, and all of its card that it touches directly or through others.
std::vector<UnitTower*> GetChainedTowers(UnitTower& tower);
/// The neighbours that a support tower passes its effects to.
std::vector<UnitTower*> GetSupportedTowers(const UnitTower& support);

} // namespace Neighbours
} // namespace TDCore
