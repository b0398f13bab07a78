#pragma once

#include "game/battle/board/NodeTD.h"

#include <map>
#include <optional>

namespace TDCore {

/// The ground beside the boards, where towers can stand at any point. Each such point is a node whose id encodes its
/// position, so both devices of a match, and all code that replaces towers, can refer to it like any other node.
class FreeGround {
public:
    /// Returns the id of the node at `point`, rounded to a hundredth of a unit.
    static int NodeAt(const glm::vec3& point);
    /// Creates the node at `point`, for a tower that a scene has placed there, and returns the node's id. Also works in
    /// matches where players can't build beside the boards.
    static int AddNode(const glm::vec3& point);
    /// Returns nullptr for the id of a board's node. In matches where players can't build beside the boards, only nodes
    /// that `AddNode` has created exist.
    static NodeTD* GetNode(int id);
    static bool IsNode(int id) { return PlaceOf(id).has_value(); }
    /// Returns whether players may put a tower on this node now. The tower must be visible, and far enough from other
    /// towers, the boards, the ends of the roads and obstacles.
    static bool IsFree(int id);
    /// Returns the tower that covers `point`, or nullptr if there is none. Ignores towers on the boards.
    static UnitTower* TowerAt(const glm::vec3& point);

private:
    static std::optional<glm::vec3> PlaceOf(int id);

    std::map<int, NodeTD> nodes; ///< Nodes remain after their towers are gone.
};

} // namespace TDCore
