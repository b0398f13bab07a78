#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/battle/board/NodeTD.h"

#include <array>
#include <vector>

namespace TDCore {

/// A board: a grid of nodes in the x-z plane, centred on this object. Node ids count row by row from the corner with
/// the lowest local x and z, and are the same on both devices of a match.
class BuildPlatform : public engine::Component {
public:
    glm::vec2 size{5, 3};                   ///< Width (x) and depth (z), in units.
    engine::TemplateName tile;              ///< Template that is created on each node.
    engine::Ref<engine::SceneObject> tiles; ///< Parent of the tiles. If unset, this object.
    std::vector<int> unavailablePrefabIDList;

    /// Creates the nodes. Further calls have no effect.
    void Format(float gridSize);
    int GetRowCount() const { return rowCount; }
    int GetColumnCount() const { return columnCount; }

    // ---------------------------------------------------------------- nodes
    std::span<NodeTD> GetNodeGraph() { return nodeGraph; }
    std::span<const NodeTD> GetNodeGraph() const { return nodeGraph; }
    /// Returns nullptr if the board has no node with this id.
    NodeTD* GetNode(int id) { return id >= 0 && id < std::ssize(nodeGraph) ? &nodeGraph[id] : nullptr; }
    const NodeTD* GetNode(int id) const { return const_cast<BuildPlatform*>(this)->GetNode(id); }
    const NodeTD* GetNearestNode(const glm::vec3& point) const;
    /// Returns whether `point` is on the board, or within `margin` of it along both axes.
    bool Covers(const glm::vec3& point, float margin = 0) const;
    /// Returns the node whose cell contains `point`, or nullptr if the point is outside the board.
    const NodeTD* GetNodeAt(const glm::vec3& point) const;

    /// Returns whether a tower may be built on `node`: the node is neither occupied nor blocked, and creeps can still
    /// cross the board without it.
    bool IsFree(const NodeTD& node) const;
    int CountFreeNodes() const;
    /// Returns nullptr if the board is full.
    const NodeTD* GetRandomUnusedNode() const;
    /// Returns the ids of up to `number` different nodes, in the order drawn. The nodes may be occupied.
    std::vector<int> GetRandomNodes(int number) const;

    // ---------------------------------------------------------------- towers
    UnitTower* GetTower(int id) const;
    void BuildTower(int id, UnitTower& tower);
    /// Frees the tower's node, unless another tower already stands there.
    void RemoveTower(const UnitTower& tower);

    // These return towers in node order. If `prefabID` is 0 or more, they return only towers of that template, and
    // nothing if the node `id` is empty.
    std::vector<UnitTower*> GetTowers() const;
    std::vector<UnitTower*> GetTowersInRow(int id, int prefabID = -1) const;
    std::vector<UnitTower*> GetTowersInColumn(int id, int prefabID = -1) const;

    // ---------------------------------------------------------------- neighbours
    /// In the board's own coordinates, which are the same on both devices: up is along z, right is along x.
    enum class NodeDirection { Up, Down, Left, Right };
    static constexpr std::array directions{NodeDirection::Up, NodeDirection::Down, NodeDirection::Right,
                                           NodeDirection::Left};

    /// Returns nullptr at the edge of the board.
    const NodeTD* GetNeighbour(int id, NodeDirection direction) const;
    std::vector<const NodeTD*> GetAdjacentNodes(int id) const;
    /// These ignore a tower that is being dragged into a merge. If `prefabID` is below 0, any tower counts.
    UnitTower* GetNeighbourTower(int id, NodeDirection direction, int prefabID = -1) const;
    bool IsNeighbourOccupied(int id, NodeDirection direction, int prefabID, bool offGridIsOccupied) const;

    void Describe(engine::Fields& f) override;

private:
    std::vector<UnitTower*> TowersAlong(int id, int first, int step, int count, int prefabID) const;

    std::vector<NodeTD> nodeGraph;
    int rowCount = 0, columnCount = 0;
};

} // namespace TDCore
