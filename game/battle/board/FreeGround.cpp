#include "game/battle/board/FreeGround.h"

#include "game/battle/board/TowerManager.h"

namespace TDCore {

static const engine::Registered<FreeGround> registeredFreeGround;

FreeGround* FreeGround::OfMatch() {
    return TowerManager::Available() ? TowerManager::Instance()->GetComponent<FreeGround>() : nullptr;
}

int FreeGround::AddNode(const glm::vec3& point) {
    if (OfMatch() == nullptr) TowerManager::Instance()->object->AddComponent<FreeGround>();
    std::deque<NodeTD>& nodes = OfMatch()->nodes;
    return nodes.emplace_back(NodeTD{.ID = firstId + static_cast<int>(nodes.size()), .pos = point}).ID;
}

NodeTD* FreeGround::GetNode(int id) {
    FreeGround* ground = id >= firstId ? OfMatch() : nullptr;
    return ground != nullptr && id - firstId < std::ssize(ground->nodes) ? &ground->nodes[id - firstId] : nullptr;
}

UnitTower* FreeGround::TowerAt(const glm::vec3& point) {
    if (const FreeGround* ground = OfMatch())
        for (const NodeTD& node : ground->nodes)
            if (node.IsOccupied() && glm::distance(node.pos, point) <= TowerManager::gridSize / 2)
                return node.GetTower();
    return nullptr;
}

} // namespace TDCore
