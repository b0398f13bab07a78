#include "game/battle/board/scripts/Neighbours.h"

#include "game/battle/board/TowerManager.h"

#include <algorithm>

namespace TDCore::Neighbours {
namespace {

/// Returns whether `machine` doesn't get the effects of `support`. Machines only get those of support towers that are
/// newer than the machine, or older than all nuke towers.
bool IsHiddenByNuke(const UnitTower& support, const UnitTower& machine) {
    if (support.towerType != TowerType::Support || machine.instanceID < support.instanceID) return false;
    return std::ranges::any_of(TowerManager::GetActiveTowerList(support.IsPlayer), [&](const UnitTower* other) {
        return other->towerType == TowerType::Nuke && other->instanceID < support.instanceID;
    });
}

bool Supports(const UnitTower& support, const UnitTower& other) {
    if (&support == &other || support.isMerging || Has(other.towerType, TowerTrait::BasicSupport)) return false;
    if (support.towerType == TowerType::Nuke) return other.towerType == TowerType::Claymore;
    if (support.towerType == TowerType::Hybrid) return other.prefabID == support.prefabID;
    if (other.towerType == TowerType::Hybrid && IsHiddenByNuke(support, other)) return false;
    return Has(support.towerType, TowerTrait::Support);
}

} // namespace

bool AreAdjacent(const UnitTower& a, const UnitTower& b) {
    return a.IsPlayer == b.IsPlayer && glm::distance(a.ConsideredPos(), b.ConsideredPos()) < Unit::supportRange;
}

std::vector<UnitTower*> GetAdjacentTowers(const UnitTower& tower) {
    std::vector<UnitTower*> adjacent;
    for (UnitTower* other : TowerManager::GetActiveTowerList(tower.IsPlayer))
        if (AreAdjacent(tower, *other)) adjacent.push_back(other);
    return adjacent;
}

int NumAdjacentTowerTypes(const UnitTower& tower, std::span<const TowerType> kinds, bool countLevels) {
    int count = 0;
    for (const UnitTower* other : TowerManager::GetActiveTowerList(tower.IsPlayer)) {
        const auto matches = static_cast<int>(std::ranges::count(kinds, other->towerType));
        if (matches > 0 && AreAdjacent(tower, *other)) count += matches * (countLevels ? other->level + 1 : 1);
    }
    return count;
}

std::vector<UnitTower*> GetChainedTowers(UnitTower& tower) {
    std::vector<UnitTower*> chain{&tower};
    for (std::size_t i = 0; i < chain.size(); ++i)
        for (UnitTower* other : GetAdjacentTowers(*chain[i]))
            if (other->prefabID == tower.prefabID && std::ranges::find(chain, other) == chain.end())
                chain.push_back(other);
    return chain;
}

std::vector<UnitTower*> GetSupportedTowers(const UnitTower& support) {
    std::vector<UnitTower*> supported = GetAdjacentTowers(support);
    std::erase_if(supported, [&](const UnitTower* other) { return !Supports(support, *other); });
    return supported;
}

} // namespace TDCore::Neighbours
