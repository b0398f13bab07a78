#pragma once

#include <vector>

namespace TDCore {

class UnitTower;

/// Queries about a side's board. None of them changes anything.
namespace BoardQueries {

struct MergeOption {
    UnitTower* mergeTower;
    UnitTower* targetTower;
};
/// Returns every pair of towers of the same level that can merge now, in node order. Dragging either tower onto the
/// other counts as a separate option.
std::vector<MergeOption> MergeOptionsAvailable(bool isPlayer);

/// Returns a tower of the side's most frequent combination of card and level, or nullptr if the board is empty.
UnitTower* GetBestUpgradableTower(bool isPlayer);

} // namespace BoardQueries
} // namespace TDCore
