#pragma once

#include "engine/scene/Component.h"
#include "game/battle/board/NodeTD.h"

#include <deque>

namespace TDCore {

/// The points beside the grid on which the player has built in this match. Each is a node whose id no board has, so
/// that merges and all else that replaces a tower name the place as they would any other. It outlasts its tower.
class FreeGround : public engine::Component {
public:
    /// Answers the new node's id.
    static int AddNode(const glm::vec3& point);
    /// None for the id of a board's node.
    static NodeTD* GetNode(int id);
    /// The tower that covers a point, if it stands on such a node.
    static UnitTower* TowerAt(const glm::vec3& point);

private:
    static constexpr int firstId = 1000;

    /// None until the first node is added.
    static FreeGround* OfMatch();

    std::deque<NodeTD> nodes;
};

} // namespace TDCore
