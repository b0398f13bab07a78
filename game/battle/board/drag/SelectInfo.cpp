#include "game/battle/board/drag/SelectInfo.h"

#include "engine/world/Camera.h"
#include "game/battle/board/TowerManager.h"

#include <algorithm>

namespace TDCore {

SelectInfo SelectInfo::At(glm::vec2 screen) {
    SelectInfo info;
    const engine::Camera* camera = engine::Camera::Main();
    if (camera == nullptr) return info;
    info.buildPoint = camera->ScreenToWorld({screen, 0});
    info.buildPoint.y = 0; // the camera looks straight down

    for (const bool isPlayer : {true, false}) {
        BuildPlatform* platform = TowerManager::GetPlatform(isPlayer);
        const NodeTD* node = platform != nullptr ? platform->GetNodeAt(info.buildPoint) : nullptr;
        if (node == nullptr) continue;
        info.platform = platform;
        info.nodeID = node->ID;
    }
    if (const UnitTower* tower = FreeGround::TowerAt(info.buildPoint)) {
        info.platform = tower->buildPlatform;
        info.nodeID = 0; // the tower's own board has only this node
    }
    return info;
}

int SelectInfo::NodeFor(const UnitTower& prefab) const {
    if (TowerManager::Instance()->freeFormMode) {
        const int node = FreeGround::NodeAt(buildPoint);
        return FreeGround::IsFree(node) ? node : -1;
    }
    const bool takesIt = platform && platform == TowerManager::GetPlatform(true) &&
                         platform->IsFree(*platform->GetNode(nodeID)) &&
                         std::ranges::count(platform->unavailablePrefabIDList, prefab.prefabID) == 0 &&
                         TowerManager::CheckTowerCounterLimit(prefab);
    return takesIt ? nodeID : -1;
}

} // namespace TDCore
