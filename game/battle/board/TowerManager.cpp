#include "game/battle/board/TowerManager.h"

#include "game/battle/board/UnitTower.h"

#include <algorithm>

namespace TDCore {

static std::vector<UnitTower*> activeTowers;

void TowerManager::AddTower(UnitTower& tower) { activeTowers.push_back(&tower); }
void TowerManager::RemoveTower(UnitTower& tower) { std::erase(activeTowers, &tower); }
std::span<UnitTower* const> TowerManager::GetActiveTowerList() { return activeTowers; }

void TowerManager::RemoveTowerImmediate(UnitTower& tower) { engine::Destroy(tower.object); }

void TowerManager::GetTowersWithinRange(std::vector<Unit*>& found, const glm::vec3& pos, float range, bool isPlayer) {
    found.clear();
    for (UnitTower* tower : activeTowers) {
        if (tower->IsPlayer != isPlayer || tower->mergeAttackPending || tower->IsDestroyed()) continue;
        if (glm::distance(pos, tower->GetPos()) < tower->unitRadius + range) found.push_back(tower);
    }
}

int TowerManager::CountTowersWithEffect(bool isPlayer, std::span<const int> effectPrefabIDs) {
    return static_cast<int>(std::ranges::count_if(activeTowers, [&](UnitTower* tower) {
        return tower->IsPlayer == isPlayer &&
               std::ranges::any_of(effectPrefabIDs, [&](int id) { return tower->effects.IsEffectActive(id); });
    }));
}

UnitTower* TowerManager::GetTowerOnNode(bool isPlayer, int node) {
    const auto found = std::ranges::find_if(
        activeTowers, [&](UnitTower* tower) { return tower->IsPlayer == isPlayer && tower->nodeID == node; });
    return found != activeTowers.end() ? *found : nullptr;
}

glm::vec3 TowerManager::GetNodePosition(bool isPlayer, int node) {
    const UnitTower* tower = GetTowerOnNode(isPlayer, node);
    return tower != nullptr ? tower->GetPos() : glm::vec3(0);
}

} // namespace TDCore
