#pragma once

#include "game/battle/board/NodeTD.h"

#include <map>
#include <optional>

namespace TDCore {

/// The ground beside the boards, where towers stand that were put down at a free point. Each such point is a node whose
/// id says where it lies. So both devices of a match, and all that replaces a tower, name it as they would any other.
class FreeGround {
public:
    /// The node at a point, to a hundredth of a unit.
    static int NodeAt(const glm::vec3& point);
    /// For a tower that stands there by itself, also in a match without free ground.
    static int AddNode(const glm::vec3& point);
    /// None for the id of a board's node, nor where players can't build.
    static NodeTD* GetNode(int id);
    static bool IsNode(int id) { return PlaceOf(id).has_value(); }
    /// Whether players may put a tower there now: it would be seen, and touch no other, no board, no
    /// end of a road and no obstacle.
    static bool IsFree(int id);
    /// The tower that covers a point, if it stands on such a node.
    static UnitTower* TowerAt(const glm::vec3& point);

private:
    static std::optional<glm::vec3> PlaceOf(int id);

    std::map<int, NodeTD> nodes; ///< They outlast their towers.
};

} // namespace TDCore
