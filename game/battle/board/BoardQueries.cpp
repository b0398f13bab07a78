/*
 * Answers questions about one side's board by comparing its towers with one another. Both queries
 * work on a fresh list from TowersOf, which is empty if the side has no platform, so they need no
 * check of their own.
 */
#include "game/battle/board/BoardQueries.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/Merge.h"

#include <algorithm>

namespace TDCore {

static std::vector<UnitTower*> TowersOf(bool isPlayer) {
    const BuildPlatform* platform = TowerManager::GetPlatform(isPlayer);
    return platform != nullptr ? platform->GetTowers() : std::vector<UnitTower*>();
}

std::vector<BoardQueries::MergeOption> BoardQueries::MergeOptionsAvailable(bool isPlayer) {
    std::vector<MergeOption> options;
    const auto towers = TowersOf(isPlayer);
    for (UnitTower* dragged : towers)
        for (UnitTower* target : towers)
            if (dragged->level == target->level && Merge::CanMergeTower(*dragged, *target))
                options.push_back({dragged, target});
    return options;
}

// Each tower's score is the number of towers equal to it, itself included. The first of equal
// scores wins: for scores 1, 2, 2, 1 in node order, the second tower is returned.
UnitTower* BoardQueries::GetBestUpgradableTower(bool isPlayer) {
    const auto towers = TowersOf(isPlayer);
    const auto best = std::ranges::max_element(towers, {}, [&](const UnitTower* tower) {
        return std::ranges::count_if(towers, [&](const UnitTower* other) {
            return other->prefabID == tower->prefabID && other->level == tower->level;
        });
    });
    return best != towers.end() ? *best : nullptr;
}

} // namespace TDCore
