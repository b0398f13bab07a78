/*
 * Lays out a board as a flat list of nodes and answers questions about its nodes, towers and
 * neighbours. Format must run first: before it the list is empty, so lookups find nothing.
 * Everything else is arithmetic on ids, where the column is id % columnCount and the row is id /
 * columnCount. Random choices draw from MatchRandom. The list isn't resized after Format, so
 * pointers to nodes stay valid as long as the board keeps it.
 */
#include "game/battle/board/BuildPlatform.h"

#include "engine/collision/Collider.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/paths/PathRerouter.h"

#include <algorithm>
#include <numeric>

namespace TDCore {

static const engine::Registered<BuildPlatform> registeredBuildPlatform;

constexpr int obstacleLayer = 26, noBuildLayer = 25;

void BuildPlatform::Format(float gridSize) {
    if (!nodeGraph.empty()) return;
    // Rounds to whole cells, at least one each way, and then fits the size to them. A size of 5 by
    // 3 with a grid of 0.9 gives 6 columns and 3 rows, and the size becomes 5.4 by 2.7.
    columnCount = std::max(Rounding::HalfToEvenInt(size.x / gridSize), 1);
    rowCount = std::max(Rounding::HalfToEvenInt(size.y / gridSize), 1);
    size = glm::vec2(columnCount, rowCount) * gridSize;

    nodeGraph.resize(rowCount * columnCount);
    for (int id = 0; NodeTD & node : nodeGraph) {
        // Takes the centre of the cell, relative to the middle of the board. With 5 columns, 3
        // rows and a grid of 1, node 0 lies at (-2, -1) and node 7 at (0, 0).
        const glm::vec2 place = (glm::vec2(id % columnCount, id / columnCount) + 0.5f) * gridSize - size / 2.0f;
        node.ID = id++;
        node.pos = Transform().ToWorld({place.x, 0, place.y});
        // The radius is a little less than half a cell, so an obstacle that only touches the
        // cell's edge from outside doesn't block it.
        node.walkable = !engine::Collider::IsInSphere(node.pos, 0.45f * gridSize, {obstacleLayer});
        node.blockedForTower = engine::Collider::IsInSphere(node.pos, 0.45f * gridSize, {noBuildLayer});
        if (tile) engine::Instantiate(*tile, tiles ? tiles.Get() : object)->transform.SetPosition(node.pos);
    }
}

// ---------------------------------------------------------------- nodes

const NodeTD* BuildPlatform::GetNearestNode(const glm::vec3& point) const {
    // Of equally near nodes, the one with the lowest id wins.
    const auto nearest =
        std::ranges::min_element(nodeGraph, {}, [&](const NodeTD& node) { return glm::distance(node.pos, point); });
    return nearest != nodeGraph.end() ? &*nearest : nullptr;
}

bool BuildPlatform::Covers(const glm::vec3& point, float margin) const {
    // Compares in local coordinates, so a turned board works too. The height is ignored.
    const glm::vec3 local = Transform().ToLocal(point);
    return std::abs(local.x) <= size.x / 2 + margin && std::abs(local.z) <= size.y / 2 + margin;
}

const NodeTD* BuildPlatform::GetNodeAt(const glm::vec3& point) const {
    return Covers(point) ? GetNearestNode(point) : nullptr;
}

bool BuildPlatform::IsFree(const NodeTD& node) const {
    // The path check comes last, so it runs only for nodes that pass the other two.
    return !node.IsOccupied() && !node.IsBlockedForTower() && PathRerouter::CheckForNode(*this, node.ID);
}

int BuildPlatform::CountFreeNodes() const {
    return static_cast<int>(std::ranges::count_if(nodeGraph, [this](const NodeTD& node) { return IsFree(node); }));
}

const NodeTD* BuildPlatform::GetRandomUnusedNode() const {
    const int count = CountFreeNodes();
    if (count == 0) return nullptr;
    int toSkip = MatchRandom::Get().Range(0, count);
    // Only free nodes lower toSkip. With toSkip at 2, the first two free nodes are passed over and
    // the third is returned. IsFree must answer as it did during the count, or the search could
    // reach the end, which must not be dereferenced.
    return &*std::ranges::find_if(nodeGraph, [&](const NodeTD& node) { return IsFree(node) && toSkip-- == 0; });
}

// Draws without putting back, so no id repeats. If `number` exceeds the node count, all ids are
// returned in random order.
std::vector<int> BuildPlatform::GetRandomNodes(int number) const {
    std::vector<int> pool(nodeGraph.size()), drawn;
    std::iota(pool.begin(), pool.end(), 0);
    while (std::ssize(drawn) < number && !pool.empty()) {
        const auto chosen = pool.begin() + MatchRandom::Get().Range(0, static_cast<int>(pool.size()));
        drawn.push_back(*chosen);
        pool.erase(chosen);
    }
    return drawn;
}

// ---------------------------------------------------------------- towers

UnitTower* BuildPlatform::GetTower(int id) const {
    const NodeTD* node = GetNode(id);
    return node != nullptr ? node->GetTower() : nullptr;
}

// Throws std::out_of_range for an id that isn't on the board. An earlier tower on the node is
// replaced without a check, and the tower's own nodeID isn't set here.
void BuildPlatform::BuildTower(int id, UnitTower& tower) { nodeGraph.at(id).occupiedTower = &tower; }

void BuildPlatform::RemoveTower(const UnitTower& tower) {
    // The comparison also proves that the id is on the board, which the unchecked index needs. Ids
    // of the free ground yield no tower here and change nothing.
    if (GetTower(tower.nodeID) == &tower) nodeGraph[tower.nodeID].occupiedTower = nullptr;
}

// Visits `count` nodes from `first`, `step` ids apart. `id` matters only with a template filter,
// so GetTowers can pass 0 for it.
std::vector<UnitTower*> BuildPlatform::TowersAlong(int id, int first, int step, int count, int prefabID) const {
    std::vector<UnitTower*> towers;
    if (prefabID >= 0 && GetTower(id) == nullptr) return towers;
    for (int i = 0; i < count; ++i) {
        UnitTower* tower = GetTower(first + i * step);
        if (tower != nullptr && (prefabID < 0 || tower->prefabID == prefabID)) towers.push_back(tower);
    }
    return towers;
}

std::vector<UnitTower*> BuildPlatform::GetTowers() const { return TowersAlong(0, 0, 1, rowCount * columnCount, -1); }

std::vector<UnitTower*> BuildPlatform::GetTowersInRow(int id, int prefabID) const {
    // Also keeps the remainder below from dividing by zero on a board without nodes.
    if (GetNode(id) == nullptr) return {};
    // With 5 columns, node 7 starts its row at 7 - 2 = 5 and covers 5 to 9. Its column below
    // starts at 2 and, with 3 rows, covers 2, 7 and 12.
    return TowersAlong(id, id - id % columnCount, 1, columnCount, prefabID);
}

std::vector<UnitTower*> BuildPlatform::GetTowersInColumn(int id, int prefabID) const {
    if (GetNode(id) == nullptr) return {};
    return TowersAlong(id, id % columnCount, columnCount, rowCount, prefabID);
}

// ---------------------------------------------------------------- neighbours

const NodeTD* BuildPlatform::GetNeighbour(int id, NodeDirection direction) const {
    if (GetNode(id) == nullptr) return nullptr;
    const int column = id % columnCount;
    switch (direction) {
    case NodeDirection::Up: return GetNode(id + columnCount);
    case NodeDirection::Down: return GetNode(id - columnCount);
    // Left and right need the column check, because the next id may lie in another row: with 5
    // columns, node 4 is at the right edge and node 5 begins the next row. Up and down simply
    // leave the range of ids.
    case NodeDirection::Left: return column > 0 ? GetNode(id - 1) : nullptr;
    case NodeDirection::Right: return column < columnCount - 1 ? GetNode(id + 1) : nullptr;
    }
    return nullptr;
}

std::vector<const NodeTD*> BuildPlatform::GetAdjacentNodes(int id) const {
    std::vector<const NodeTD*> nodes;
    for (const NodeDirection direction : directions)
        if (const NodeTD* node = GetNeighbour(id, direction)) nodes.push_back(node);
    return nodes;
}

UnitTower* BuildPlatform::GetNeighbourTower(int id, NodeDirection direction, int prefabID) const {
    const NodeTD* node = GetNeighbour(id, direction);
    UnitTower* tower = node != nullptr ? node->GetTower() : nullptr;
    if (tower == nullptr || tower->IsMergeSource()) return nullptr;
    return prefabID < 0 || tower->prefabID == prefabID ? tower : nullptr;
}

bool BuildPlatform::IsNeighbourOccupied(int id, NodeDirection direction, int prefabID, bool offGridIsOccupied) const {
    // An id that isn't on the board is treated like the edge.
    if (GetNeighbour(id, direction) == nullptr) return offGridIsOccupied;
    return GetNeighbourTower(id, direction, prefabID) != nullptr;
}

void BuildPlatform::Describe(engine::Fields& f) {
    Component::Describe(f);
    // The nodes and the row and column counts are left out; Format computes them.
    f("size", size)("tile", tile)("tiles", tiles)("unavailablePrefabIDList", unavailablePrefabIDList);
}

} // namespace TDCore
