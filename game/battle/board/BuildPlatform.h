#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "game/battle/board/NodeTD.h"

#include <array>
#include <vector>

namespace TDCore {

/// One side's board: a grid of nodes in the x-z plane, around the object's place. Ids run row by row, from the corner
/// with the lowest x and z, and are the same on both devices of a match.
class BuildPlatform : public engine::Component {
public:
    glm::vec2 size{5, 3};                   ///< Across and deep, in units.
    engine::TemplateName tile;              ///< Lies on each node,
    engine::Ref<engine::SceneObject> tiles; ///< below this object if there is one.
    std::vector<int> unavailablePrefabIDList;

    /// Lays out the nodes, once.
    void Format(float gridSize);
    int GetRowCount() const { return rowCount; }
    int GetColumnCount() const { return columnCount; }

    // ---------------------------------------------------------------- nodes
    std::span<NodeTD> GetNodeGraph() { return nodeGraph; }
    std::span<const NodeTD> GetNodeGraph() const { return nodeGraph; }
    /// None outside the board.
    NodeTD* GetNode(int id) { return id >= 0 && id < std::ssize(nodeGraph) ? &nodeGraph[id] : nullptr; }
    const NodeTD* GetNode(int id) const { return const_cast<BuildPlatform*>(this)->GetNode(id); }
    const NodeTD* GetNearestNode(const glm::vec3& point) const;
    /// Whether a point lies on the board, or this near to it along both of its axes.
    bool Covers(const glm::vec3& point, float margin = 0) const;
    /// The node whose cell lies under a point. None beside the board.
    const NodeTD* GetNodeAt(const glm::vec3& point) const;

    /// Neither occupied, nor blocked, nor the last way that creeps have across the board.
    bool IsFree(const NodeTD& node) const;
    int CountFreeNodes() const;
    /// None when the board is full.
    const NodeTD* GetRandomUnusedNode() const;
    /// Distinct ids in the order drawn, occupied or not.
    std::vector<int> GetRandomNodes(int number) const;

    // ---------------------------------------------------------------- towers
    UnitTower* GetTower(int id) const;
    void BuildTower(int id, UnitTower& tower);
    /// Frees the tower's node, unless another one has taken it meanwhile.
    void RemoveTower(const UnitTower& tower);

    // In the order of the nodes. A template id of 0 or more keeps only such towers, and none if the node is empty.
    std::vector<UnitTower*> GetTowers() const;
    std::vector<UnitTower*> GetTowersInRow(int id, int prefabID = -1) const;
    std::vector<UnitTower*> GetTowersInColumn(int id, int prefabID = -1) const;

    // ---------------------------------------------------------------- neighbours
    /// As the host sees the board: up is along z, right along x.
    enum class NodeDirection { Up, Down, Left, Right };
    static constexpr std::array directions{NodeDirection::Up, NodeDirection::Down, NodeDirection::Right,
                                           NodeDirection::Left};

    /// None at the edge.
    const NodeTD* GetNeighbour(int id, NodeDirection direction) const;
    std::vector<const NodeTD*> GetAdjacentNodes(int id) const;
    /// A tower that is being dragged into a merge is nobody's neighbour. A template id below 0 means any.
    UnitTower* GetNeighbourTower(int id, NodeDirection direction, int prefabID = -1) const;
    bool IsNeighbourOccupied(int id, NodeDirection direction, int prefabID, bool offGridIsOccupied) const;

    void Describe(engine::Fields& f) override;

private:
    std::vector<UnitTower*> TowersAlong(int id, int first, int step, int count, int prefabID) const;

    std::vector<NodeTD> nodeGraph;
    int rowCount = 0, columnCount = 0;
};

} // namespace TDCore
