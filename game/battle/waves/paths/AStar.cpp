/*
 * Finds ways over a board's node grid with A* and can smooth them afterwards. AStar::Search wraps
 * the board in a Graph, FindChain returns node ids from the end back to the start, and CutCorners
 * (on ids) or Straighten (on points) shortens the result before it is handed out in walking order.
 * Node ids double as indices into a list stored row by row, and the row and column arithmetic
 * depends on this. An empty list means that there is no way.
 */
#include "game/battle/waves/paths/AStar.h"

#include "game/battle/board/TowerManager.h"

#include <algorithm>
#include <deque>

namespace TDCore {
namespace {

const engine::Registered<AStar> registeredAStar;

using Places = std::vector<glm::vec3>;

// Distances in units. A cell is `gridSize` units wide.
constexpr float grid = TowerManager::gridSize;
// Straight neighbours are 1 cell apart and diagonal ones about 1.41, so a limit of 1.1 cells
// admits only the former and 1.5 admits both.
constexpr float beside = 1.1f * grid, acrossCorner = 1.5f * grid;
constexpr float cornerPenalty = 2 * grid;
constexpr float towerRadius = 0.4f * grid, clearance = 0.52f * grid;

/// The nodes of a board during one search, which can treat an additional node as blocked.
class Graph {
public:
    Graph(const BuildPlatform& platform, int blockNode)
        : nodes(platform.GetNodeGraph()), columns(platform.GetColumnCount()), blockNode(blockNode) {}

    std::span<const NodeTD> nodes;

    bool IsBlocked(int id) const { return id == blockNode || nodes[id].IsBlocked(); }
    float Distance(int a, int b) const { return glm::distance(nodes[a].pos, nodes[b].pos); }
    bool IsDiagonal(int a, int b) const { return a / columns != b / columns && a % columns != b % columns; }

    std::vector<int> Neighbours(int id) const {
        // The order decides between ways of equal length. In the last row, the nodes to the left and right come first.
        const int c = columns;
        const bool isLastRow = id + c >= std::ssize(nodes);
        std::vector<int> found =
            isLastRow ? std::vector{id - 1, id + 1, id - c - 1, id - c, id - c + 1}
                      : std::vector{id - c - 1, id - c, id - c + 1, id - 1, id + 1, id + c - 1, id + c, id + c + 1};
        const float reach = AStar::EnableDiagonal() ? acrossCorner : beside;
        // The candidates are plain id offsets, so at an edge some lie outside the list or wrap
        // into another row. The bounds have to be tested before Distance, which indexes the list.
        std::erase_if(found, [&](int other) {
            return other < 0 || other >= std::ssize(nodes) || other == id || Distance(id, other) >= reach;
        });
        return found;
    }

    /// Returns the two nodes between which a diagonal step passes.
    std::array<int, 2> Corners(int a, int b) const {
        // With 5 columns, nodes 12 (row 2, column 2) and 6 (row 1, column 1) give 11 and 7.
        return {a - a % columns + b % columns, b - b % columns + a % columns};
    }
    bool IsDiagonallyBlocked(int a, int b) const {
        return IsDiagonal(a, b) && std::ranges::any_of(Corners(a, b), [&](int corner) { return IsBlocked(corner); });
    }

    /// Returns whether a creep fits between the towers on a straight line.
    bool IsClear(const glm::vec3& from, const glm::vec3& to) const {
        // The centre line and two parallels 0.52 cells beside it are tested against circles of 0.4
        // cells. Together they keep blocked nodes 0.92 cells from the centre line, so a line along
        // a row of towers, 1 cell off, still passes.
        const glm::vec3 way = to - from, side = glm::normalize(glm::cross(way, {0, 1, 0})) * clearance;
        for (const NodeTD& node : nodes) {
            if (!IsBlocked(node.ID)) continue;
            for (const glm::vec3& start : {from, from + side, from - side}) {
                const float along = std::clamp(glm::dot(node.pos - start, way) / glm::dot(way, way), 0.0f, 1.0f);
                if (glm::distance(node.pos, start + way * along) < towerRadius) return false;
            }
        }
        return true;
    }

private:
    int columns, blockNode;
};

/// Returns the nodes from the end back to the start, or none if there is no way.
std::vector<int> FindChain(const Graph& graph, int start, int end) {
    struct Score {
        enum { Unassigned, Open, Closed } state = Unassigned;
        int parent = -1;
        float g = 0, h = 0;
    };
    std::vector<Score> scores(graph.nodes.size());
    // A free slot contains -1. If several nodes are equally good, the one in the lowest slot is taken.
    std::vector<int> open;
    std::deque<std::size_t> freeSlots;

    for (int current = start; current != end;) {
        scores[current].state = Score::Closed;
        for (const int next : graph.Neighbours(current)) {
            Score& score = scores[next];
            if (score.state == Score::Closed || graph.IsBlocked(next)) continue;
            // A diagonal step past a blocked corner can't open a node. It can only become the new
            // way to one that is already open, if it is cheaper despite the penalty of 2 cells.
            const bool cutsCorner = graph.IsDiagonallyBlocked(current, next);
            const float g = scores[current].g + graph.Distance(current, next) + (cutsCorner ? cornerPenalty : 0);
            if (score.state == Score::Open) {
                if (g < score.g) score = {Score::Open, current, g, score.h};
            } else if (!cutsCorner) {
                score = {Score::Open, current, g, graph.Distance(next, end)};
                if (freeSlots.empty()) {
                    open.push_back(next);
                } else {
                    open[freeSlots.front()] = next;
                    freeSlots.pop_front();
                }
            }
        }
        const auto best = std::ranges::min_element(open, {}, [&](int id) {
            return id < 0 ? std::numeric_limits<float>::infinity() : scores[id].g + scores[id].h;
        });
        // The list is empty if the start has no usable neighbour, and the best slot is free once
        // all reachable nodes are closed. A blocked end also leads here, because it is never
        // opened.
        if (best == open.end() || *best < 0) return {};
        current = std::exchange(*best, -1);
        freeSlots.push_back(static_cast<std::size_t>(best - open.begin()));
    }

    std::vector<int> chain;
    for (int id = end; id >= 0; id = scores[id].parent) chain.push_back(id);
    return chain;
}

// Expects a chain of straight steps. After a cut, the index moves on to the far end of the
// diagonal, so the next cut again replaces two straight steps.
void CutCorners(const Graph& graph, std::vector<int>& chain) {
    const auto isEmpty = [&](int id) { return !graph.IsBlocked(id) && !graph.nodes[id].IsOccupied(); };
    for (std::size_t i = 0; i + 2 < chain.size(); ++i)
        if (graph.IsDiagonal(chain[i], chain[i + 2]) &&
            std::ranges::all_of(graph.Corners(chain[i], chain[i + 2]), isEmpty))
            chain.erase(chain.begin() + static_cast<std::ptrdiff_t>(i) + 1);
}

void Straighten(const Graph& graph, Places& places) {
    for (std::size_t i = 0; i + 2 < places.size(); ++i)
        while (i + 2 < places.size() && graph.IsClear(places[i], places[i + 2]))
            places.erase(places.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    // Add points to long legs, so that a tower that is built beside one is noticed.
    for (std::size_t i = 0; i + 1 < places.size(); ++i) {
        // A leg of 3 cells gets points at 1.1 and 2.2 cells, because the next round looks at the
        // rest of the leg. The tolerance keeps rounding from adding a point right at its end.
        const glm::vec3 leg = places[i + 1] - places[i];
        if (glm::length(leg) > beside + 1e-4f)
            places.insert(places.begin() + static_cast<std::ptrdiff_t>(i) + 1,
                          places[i] + glm::normalize(leg) * beside);
    }
}

} // namespace

std::vector<glm::vec3> AStar::Search(const BuildPlatform& platform, int start, int end, int blockNode, bool smooth) {
    // For the start, only the platform's own state counts: a start equal to `blockNode` isn't
    // rejected here.
    if (platform.GetNode(start) == nullptr || platform.GetNode(end) == nullptr || platform.GetNode(start)->IsBlocked())
        return {};
    const Graph graph(platform, blockNode);
    const Smoothing smoothing = smooth ? GetSmoothing() : Smoothing::None;
    std::vector<int> chain = FindChain(graph, start, end);
    if (smoothing == Smoothing::Diagonal && !EnableDiagonal()) CutCorners(graph, chain);

    Places places;
    for (const int id : chain) places.push_back(graph.nodes[id].pos);
    if (smoothing == Smoothing::Free) Straighten(graph, places);
    std::ranges::reverse(places);
    if (smoothing == Smoothing::Free) Straighten(graph, places); // finds other short cuts from the other end
    return places;
}

int AStar::GetNearestWalkableNode(const BuildPlatform& platform, const glm::vec3& point) {
    int nearest = -1;
    float least = std::numeric_limits<float>::infinity();
    for (const NodeTD& node : platform.GetNodeGraph()) {
        // This tests `walkable`, not IsBlocked, so callers that need a free node must check the
        // result. Among equally near nodes, the first wins.
        if (!node.walkable || !(glm::distance(node.pos, point) < least)) continue;
        least = glm::distance(node.pos, point);
        nearest = node.ID;
    }
    return nearest;
}

void AStar::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("flyingBypass", flyingBypass)("diagonalNeighbour", diagonalNeighbour)("pSmoothing", pSmoothing);
}

} // namespace TDCore
