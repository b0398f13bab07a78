/*
 * Lets towers stand off the boards by packing a position into a node id, so that such a place can
 * be named by one number like a board's node. NodeAt and PlaceOf convert between the two. GetNode
 * and AddNode keep the nodes in a map on the TowerManager instance, whose entries don't move when
 * others are added. IsFree decides whether a tower fits at a place.
 */
#include "game/battle/board/FreeGround.h"

#include "engine/collision/Collider.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/Path.h"

#include <algorithm>
#include <cmath>

namespace TDCore {

constexpr int firstId = 1'000'000;
// Positions are held in hundredths of a unit up to 20 units from the middle, which makes 4001
// steps per axis. The highest id is 17,008,000 and fits an int.
constexpr int stepsPerUnit = 100, farthestStep = 20 * stepsPerUnit, stepsAcross = 2 * farthestStep + 1;
constexpr float towerWidth = 0.75f;
// Limits of the free ground, in units from the middle. It is visible on a screen of any shape, and not behind the bar
// between the boards.
constexpr float farthestAcross = 3.2f, nearestAlong = 0.4f, farthestAlong = 3.9f;

// Points farther out are clamped to the limit, so NodeAt can't return an id that PlaceOf rejects.
static int StepsOf(float along) {
    return std::clamp(static_cast<int>(std::lround(along * stepsPerUnit)), -farthestStep, farthestStep);
}

int FreeGround::NodeAt(const glm::vec3& point) {
    // For x = 1.5 and z = -2 this is 1,000,000 + 1800 * 4001 + 2150 = 8,203,950. PlaceOf takes it
    // apart into 2150 and 1800 and returns the same point, with a height of 0.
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
    std::map<int, NodeTD>& nodes = TowerManager::Instance()->freeGround.nodes;
    // In free-form mode a node is created when first asked for; otherwise only those from AddNode
    // are found. An existing node keeps its tower, because try_emplace doesn't overwrite.
    if (TowerManager::Instance()->freeFormMode) nodes.try_emplace(id, NodeTD{.ID = id, .pos = *place});
    const auto node = nodes.find(id);
    return node != nodes.end() ? &node->second : nullptr;
}

int FreeGround::AddNode(const glm::vec3& point) {
    const int id = NodeAt(point);
    TowerManager::Instance()->freeGround.nodes.try_emplace(id, NodeTD{.ID = id, .pos = PlaceOf(id).value()});
    return id;
}

bool FreeGround::IsFree(int id) {
    const std::optional<glm::vec3> place = PlaceOf(id);
    if (!place || !TowerManager::ReadyForSpawn() || !TowerManager::Instance()->freeFormMode) return false;
    const float along = std::abs(place->z);
    if (std::abs(place->x) > farthestAcross || along < nearestAlong || along > farthestAlong) return false;

    const auto isNear = [&](const glm::vec3& other) { return glm::distance(other, *place) < towerWidth; };
    for (const bool side : {true, false}) {
        const std::vector<glm::vec3>& road = Path::OfSide(side)->GetAllWaypointList();
        // An edge node's centre lies half a cell inside the board, so this margin keeps the place
        // a full tower's width from it: with a grid of 1, the margin is 0.25. Each road needs at
        // least one waypoint for front and back.
        if (TowerManager::GetPlatform(side)->Covers(*place, towerWidth - TowerManager::gridSize / 2) ||
            isNear(road.front()) || isNear(road.back()))
            return false;
    }
    return std::ranges::none_of(TowerManager::GetActiveTowerList(), isNear, &UnitTower::GetPos) &&
           !engine::Collider::IsInSphere(*place, towerWidth / 2);
}

// The distance includes height, so `point` should be level with the towers. If several are in
// reach, the first in the list is returned.
UnitTower* FreeGround::TowerAt(const glm::vec3& point) {
    for (UnitTower* tower : TowerManager::GetActiveTowerList())
        if (IsNode(tower->nodeID) && glm::distance(tower->GetPos(), point) <= towerWidth / 2) return tower;
    return nullptr;
}

} // namespace TDCore
