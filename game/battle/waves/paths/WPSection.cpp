/*
 * Keeps the ways through one waypoint of a path. A section starts as a single point, and
 * CrossPlatform turns it into a board section with an entry node and one way for each exit. From
 * then on, FollowTowers compares the nodes with their last known state and searches again when a
 * change matters. GetPathForUnit, HasExitPath and CheckForNode run searches of their own for
 * single creeps or planned towers and leave the stored ways alone.
 */
#include "game/battle/waves/paths/WPSection.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/creeps/WalkingUnit.h"
#include "game/battle/waves/paths/AStar.h"

#include <algorithm>

namespace TDCore {

// In cells: a tower this near to a point of a way may block it. The first value applies to slanted parts of a way, the
// second to ways with free smoothing.
constexpr float besideDiagonal = 1.15f, besideFreeLine = 1.75f;

WPSection::WPSection(const Path& parentPath, engine::SceneObject& waypoint)
    : parentPath(&parentPath), waypoint(&waypoint), wpListBypass{waypoint.transform.Position()} {
    // The way consists of one point, so a plain waypoint never counts as blocked and has a length
    // of 0.
    exits.push_back({wpListBypass.front(), wpListBypass});
}

void WPSection::CrossPlatform(const glm::vec3& from, std::span<const glm::vec3> to, bool isBranch) {
    auto* board = waypoint->GetComponent<BuildPlatform>();
    if (board == nullptr) return;
    board->Format(TowerManager::gridSize);
    entryNodeID = AStar::GetNearestWalkableNode(*board, from);
    // `platform` is set only after this check, so a board without a walkable node remains a plain
    // point.
    if (entryNodeID < 0) return;
    platform = board;
    branch = isBranch;

    exits.clear();
    for (const glm::vec3& place : to) {
        const int node = AStar::GetNearestWalkableNode(*board, place);
        exits.push_back({board->GetNode(node)->pos, {}, node});
    }
    const glm::vec3 entry = board->GetNode(entryNodeID)->pos;
    // `to` must not be empty, because the result is used without a check. Distance is measured in
    // a straight line, whatever towers stand between.
    const auto nearest =
        std::ranges::min_element(exits, {}, [&](const Exit& exit) { return glm::distance(entry, exit.point); });
    wpListBypass = {entry, nearest->point};
    // These entries are appended and later read by node id, so this method may run only once for
    // each section.
    for (const NodeTD& node : board->GetNodeGraph()) wasBlocked.push_back(node.IsBlocked());
    FindWays();
}

bool WPSection::IsBlocked() const {
    return std::ranges::all_of(exits, [](const Exit& exit) { return exit.way.empty(); });
}

float WPSection::Length(int exit) const {
    const Places& way = ExitAt(exit).way;
    float length = 0;
    for (std::size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
    return length;
}

// ---------------------------------------------------------------- ways across a board

void WPSection::FindWays() {
    for (Exit& exit : exits) exit.way = AStar::Search(*platform, entryNodeID, exit.nodeID);
}

bool WPSection::FollowTowers() {
    bool matters = false;
    for (const NodeTD& node : platform->GetNodeGraph()) {
        if (wasBlocked[node.ID] == node.IsBlocked()) continue;
        wasBlocked[node.ID] = node.IsBlocked();
        // A removed tower can open a shorter way anywhere, so it always matters. A new one matters
        // only near a current way. The loop goes on after a match so that the record of each node
        // is brought up to date.
        matters |= !node.IsBlocked() || IsInTheWay(node.pos);
    }
    if (matters) FindWays();
    return matters;
}

bool WPSection::IsInTheWay(const glm::vec3& tower) const {
    const float reach =
        TowerManager::gridSize * (AStar::GetSmoothing() == AStar::Smoothing::Free ? besideFreeLine : besideDiagonal);
    // With free smoothing, a way can pass nodes that aren't among its points, even along a row.
    const bool skipsNodes = AStar::GetSmoothing() == AStar::Smoothing::Free;
    for (const Exit& exit : exits) {
        for (std::size_t i = 0; i < exit.way.size(); ++i) {
            const glm::vec3 leg = exit.way[std::min(i + 1, exit.way.size() - 1)] - exit.way[i];
            const bool slants = std::abs(leg.x) > 1e-4f && std::abs(leg.z) > 1e-4f;
            // On a slanted step, both corner nodes are 1 cell from its ends and so within 1.15
            // cells. On a straight step, only a tower on the point itself counts.
            if (glm::distance(tower, exit.way[i]) < (slants || skipsNodes ? reach : 1e-5f)) return true;
        }
    }
    return false;
}

int WPSection::GetUnitNearestNodeID(const WalkingUnit& creep) const {
    const int ahead = AStar::GetNearestWalkableNode(*platform, creep.targetPos);
    const int behind = AStar::GetNearestWalkableNode(*platform, creep.lastTargetPos);
    const auto distance = [&](int node) {
        const NodeTD& place = *platform->GetNode(node);
        // Blocked nodes are infinitely far away, so that no way begins inside a new tower.
        return place.IsBlocked() ? std::numeric_limits<float>::infinity() : glm::distance(creep.GetPos(), place.pos);
    };
    // If both nodes are blocked or equally far away, the one ahead is taken.
    return distance(behind) < distance(ahead) ? behind : ahead;
}

WPSection::Places WPSection::GetPathForUnit(const WalkingUnit& creep, bool forward, int blockNode) const {
    const int goal = forward ? ExitAt(parentPath->NextShortestIdx()).nodeID : entryNodeID;
    return AStar::Search(*platform, GetUnitNearestNodeID(creep), goal, blockNode);
}

bool WPSection::HasExitPath(const WalkingUnit& creep, int blockNode) const {
    return branch || !GetPathForUnit(creep, false, blockNode).empty() ||
           !GetPathForUnit(creep, true, blockNode).empty();
}

bool WPSection::CheckForNode(int node) const {
    // AStar::Search accepts a start equal to its `blockNode`, so the entry has to be tested here.
    if (node == entryNodeID) return false;
    for (std::size_t i = 0; i < exits.size(); ++i) {
        if (exits[i].nodeID == node || (branch && !parentPath->nextPath[i]->hasValidDestination)) continue;
        // Only the existence of a way matters, so smoothing is skipped.
        if (!AStar::Search(*platform, entryNodeID, exits[i].nodeID, node, false).empty()) return true;
    }
    return false;
}

} // namespace TDCore
