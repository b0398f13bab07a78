#pragma once

#include <vector>

namespace TDCore {

class UnitTower;

/// What a bot asks about the board that it plays. Nothing here changes anything.
namespace BoardQueries {

struct MergeOption {
    UnitTower* mergeTower;
    UnitTower* targetTower;
};
/// Every pair of one level that can merge now, once in each direction, in the order of the nodes.
std::vector<MergeOption> MergeOptionsAvailable(bool isPlayer);

/// The first tower of the card and level that stands most often. None on an empty board.
UnitTower* GetBestUpgradableTower(bool isPlayer);

} // namespace BoardQueries
} // namespace TDCore
