#include "game/battle/board/FreeGround.h"

#include "engine/collision/Collider.h"
#include "game/battle/board/TowerManager.h"

#include <algorithm>
#include <cmath>

namespace TDCore {

constexpr int firstId = 1'000'000;
constexpr int stepsPerUnit = 100, farthestStep = 20 * stepsPerUnit, stepsAcross = 2 * farthestStep + 1;
constexpr glm::vec2 seenByAll{3.4f, 4.1f}; ///< What a screen of any shape shows, to each side of the middle.

static int StepsOf(float along) {
    return std::clamp(static_cast<int>(std::lround(along * stepsPerUnit)), -farthestStep, farthestStep);
}

int FreeGround::NodeAt(const glm::vec3& point) {
    return firstId + (StepsOf(point.z) + farthestStep) * stepsAcross + StepsOf(point.x) + farthestStep;
}

std::optional<glm::vec3> FreeGround::PlaceOf(int id) {
    if (id < firstId || id >= firstId + stepsAcross * stepsAcross) return std::nullopt;
    const int steps = id - firstId;
    return glm::vec3(steps % stepsAcross - farthestStep, 0, steps / stepsAcross - farthestStep) /
           static_cast<float>(stepsPerUnit);
}

NodeTD* FreeGround::GetNode(int id) {
    const std::optional<glm::vec3> place = PlaceOf(id);
    if (!place || !TowerManager::Available()) return nullptr;
    return &TowerManager::Instance()->freeGround.nodes.try_emplace(id, NodeTD{.ID = id, .pos = *place}).first->second;
}

bool FreeGround::IsFree(int id) {
    const std::optional<glm::vec3> place = PlaceOf(id);
    if (!place || !TowerManager::ReadyForSpawn() || !TowerManager::Instance()->freeFormMode) return false;
    if (std::abs(place->x) > seenByAll.x || std::abs(place->z) > seenByAll.y) return false;

    constexpr float halfATower = TowerManager::gridSize / 2;
    const auto isInTheWay = [&](const UnitTower* tower) {
        return glm::distance(tower->GetPos(), *place) < TowerManager::gridSize;
    };
    const auto reaches = [&](bool side) { return TowerManager::GetPlatform(side)->Covers(*place, halfATower); };
    return !reaches(true) && !reaches(false) && std::ranges::none_of(TowerManager::GetActiveTowerList(), isInTheWay) &&
           engine::Collider::InSphere(*place, halfATower).empty();
}

UnitTower* FreeGround::TowerAt(const glm::vec3& point) {
    for (UnitTower* tower : TowerManager::GetActiveTowerList())
        if (IsNode(tower->nodeID) && glm::distance(tower->GetPos(), point) <= TowerManager::gridSize / 2) return tower;
    return nullptr;
}

} // namespace TDCore
