/*
 * Checks which way creeps take along roads that each test lays itself. A test adds paths, calls
 * Lay() to put them into use, and then spawns a lone creep on the player's road. A path that has
 * the board among its waypoints crosses it from node to node by a search, so towers built by
 * Wall() change its length and can turn creeps around. Distances are chosen so that the expected
 * lengths can be added up by hand.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/waves/looks/CreepSpriteAnimation.h"
#include "game/battle/waves/paths/AStar.h"
#include "game/battle/waves/paths/PathRerouter.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;
using engine::SceneObject;

namespace {

/// A match in which tests can lay their own roads. The player's nodes lie from x = -2 to 2 and z = -3.5 to -1.5:
///
///     10 11 12 13 14
///      5  6  7  8  9
///      0  1  2  3  4
class Paths : public testing::Test {
protected:
    static SceneObject* At(float x, float z) {
        SceneObject* waypoint = SceneObject::Create("Waypoint");
        waypoint->transform.SetPosition({x, 0, z});
        return waypoint;
    }
    static BuildPlatform& Board() { return *TowerManager::GetPlatform(true); }
    // The static search follows the fields of this component, also when they change later. Each
    // call adds another one, so a test should call it once and keep the reference.
    static AStar& Options() { return *SceneObject::Create("AStar")->AddComponent<AStar>(); }

    // Links to paths that don't exist yet can't be passed here. For a circle, set nextPath
    // afterwards.
    Path& Add(std::initializer_list<SceneObject*> waypoints, std::initializer_list<Path*> next = {}) {
        Path& path = *SceneObject::Create("Path")->AddComponent<Path>();
        path.waypointTList.assign(waypoints.begin(), waypoints.end());
        path.nextPath.assign(next.begin(), next.end());
        paths.push_back(&path);
        return path;
    }
    Path& AddAcross(std::initializer_list<Path*> next = {}) {
        // The board lies between two points at the height of nodes 5 to 9, so the open road runs
        // straight through the middle row and is 8 long.
        return Add({At(-4, -2.5f), Board().object, At(4, -2.5f)}, next);
    }
    /// Starts to use the paths. The one that was added last becomes the player's.
    void Lay() {
        paths.back()->object->name = Path::playerName;
        Path::Init(paths);
    }
    /// Builds towers that only block the way.
    void Wall(std::initializer_list<int> nodes) {
        // A range of 0 at each level keeps the towers from shooting the creeps whose way is being
        // tested.
        for (const int node : nodes)
            for (Stats& level : match.Build(0, node).statsList) level.attackRange = 0;
        // Lets the paths react to the new towers before the test goes on.
        match.game.PlayFrames();
    }
    /// Returns the nodes that a creep passes before it arrives.
    std::vector<int> Walk(const UnitCreep& creep) {
        std::vector<int> nodes;
        match.game.WaitUntil(
            [&] {
                const NodeTD* node = Board().GetNodeAt(creep.GetPos());
                // A node is noted once while the creep is on it, and again if it comes back later.
                // Off the board there is no node, and nothing is noted.
                if (node != nullptr && (nodes.empty() || nodes.back() != node->ID)) nodes.push_back(node->ID);
                return creep.isReachedDestination;
            },
            60, "its arrival");
        return nodes;
    }
    static float Length(const std::vector<glm::vec3>& way) {
        float length = 0;
        for (std::size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
        return length;
    }

    Waves match;
    // The paths belong to the scene. These pointers are only kept for Lay().
    std::vector<Path*> paths;
};

// The creep walks beside the road's middle line and has to stay on the same side after the corner.
// With a lane of 0.2 it goes along z = 0.2, turns at x = 3.8 and keeps that x on its way north. At
// the corner it is offset by the lane in both directions, hence the factor √2.
TEST_F(Paths, CreepKeepsLaneAndSpeedAroundCorners) {
    Path& path = Add({At(0, 0), At(4, 0), At(4, 3)});
    path.dynamicOffset = 0.3f;
    Lay();
    const UnitCreep& creep = match.Alone("Creep_Base");
    const float lane = creep.pathOffset;
    // The lane is random. One near zero would make the checks below meaningless.
    ASSERT_GT(std::abs(lane), 0.01f);
    match.game.Wait(2);
    EXPECT_NEAR(creep.GetPos().x, 2 * creep.GetSpeed(), 0.05f);
    EXPECT_NEAR(creep.GetPos().z, lane, 1e-4f);
    EXPECT_NEAR(glm::length(creep.pathOffsetV), std::abs(lane) * 1.4142f, 1e-4f);
    EXPECT_NEAR(creep.GetDistToEnd(), 4 - lane - creep.GetPos().x + 3, 1e-3f);
    match.game.Wait(4);
    EXPECT_NEAR(creep.GetPos().x, 4 - lane, 0.04f);
    EXPECT_EQ(CreepSpriteAnimation::DirectionOf(creep.GetMoveAngle()), CreepSpriteAnimation::Direction::N);
}

TEST_F(Paths, LoopCostsLifeEachLap) {
    Path& path = Add({At(0, 0), At(0.9f, 0)});
    path.loop = true;
    // When it warps, the creep loses a life for the player after every 0.9 of its way: five times
    // up to 4.5. Otherwise it first walks the 0.9 back, so that lives are lost after 0.9, 2.7 and
    // 4.5 only.
    for (const auto& [warps, lost] : {std::pair{true, 5}, {false, 3}}) {
        path.warpToStart = warps;
        Lay();
        const int lives = GameControl::GetLife(true);
        match.Alone("Creep_Base");
        match.game.Wait(5.5);
        EXPECT_EQ(lives - GameControl::GetLife(true), lost);
        EXPECT_EQ(Waves::Creeps(true).size(), 1u);
        // Removes the creep, so that the next round again counts the laps of a single one.
        Waves::KillAll();
    }
}

TEST_F(Paths, CreepsTakeShortestRoute) {
    Path &far = Add({At(1, 0), At(1, 9)}), &near = Add({At(1, 0), At(3, 0)}), &asNear = Add({At(1, 0), At(1, -2)});
    // The shortest branch of the fork, but it only leads back to the fork. Neither the search for
    // a distance nor the creep may get caught in it.
    Path& circle = Add({At(1, 0), At(1, 0.1f)});
    Path& fork = Add({At(0, 0), At(1, 0)}, {&circle, &far, &near, &asNear});
    circle.nextPath = {&fork};
    const Path& start = Add({At(-1, 0), At(-0.5f, 0)}, {&fork});
    Lay();
    // 0.5 for the path itself, 0.5 for the gap to the fork, 1 for the fork and 2 for the nearest
    // exit.
    EXPECT_FLOAT_EQ(start.GetDistanceToEnd(), 4);
    EXPECT_EQ(Path::GetAllStartingPath().size(), 3u);
    const UnitCreep& creep = match.Alone("Creep_Base");
    Walk(creep);
    // Two exits are equally near. The creep takes the one that is listed first, which ends at x =
    // 3.
    EXPECT_NEAR(creep.GetPos().x, 3, 0.06f);
    EXPECT_EQ(GameControl::GetLife(true), Waves::lives - 1);
}

TEST_F(Paths, SearchGoesAroundTowers) {
    EXPECT_EQ(AStar::Search(Board(), 7, 7).size(), 1u);
    // Nodes 4 and 5 have neighbouring numbers but lie at opposite ends of two rows, so the way is
    // 4 across and 1 up.
    EXPECT_FLOAT_EQ(Length(AStar::Search(Board(), 4, 5)), 5) << "rows don't wrap";
    AStar& options = Options();
    // In the open, straight steps need 4 + 2 = 6, two diagonals and two straight steps 4.83, and a
    // direct line √20 = 4.47. The wall leaves only node 12 in the middle column, and a way can't
    // cut the corner of the tower on 7: one diagonal to 6, then 11, 12, 13 and 14 make 1.41 + 4 =
    // 5.41.
    const struct {
        bool diagonal;
        AStar::Smoothing smoothing;
        float open, walled; // lengths from node 0 to 14, without and with a wall on 2 and 7
    } cases[] = {{false, AStar::Smoothing::None, 6, 6},
                 {true, AStar::Smoothing::None, 4.83f, 5.41f},
                 {false, AStar::Smoothing::Diagonal, 4.83f, 5.41f},
                 {false, AStar::Smoothing::Free, 4.47f, 5.41f}};
    for (const bool walled : {false, true}) {
        if (walled) Wall({2, 7});
        for (const auto& each : cases) {
            options.diagonalNeighbour = each.diagonal;
            options.pSmoothing = each.smoothing;
            const float length = Length(AStar::Search(Board(), 0, 14)), best = walled ? each.walled : each.open;
            EXPECT_GE(length, best - 0.2f);
            // Diagonal smoothing needn't find the very best way, so in the open it may also be as
            // long as 5.41.
            EXPECT_LE(length, each.smoothing == AStar::Smoothing::Diagonal ? 5.42f : best + 0.01f)
                << walled << int(each.smoothing);
        }
    }
    // The last argument is a node to be treated as blocked. With towers on 2 and 7, blocking 12
    // closes the whole column.
    EXPECT_TRUE(AStar::Search(Board(), 0, 14, 12).empty());
    match.TowerOn(7).towerType = TowerType::Mine;
    EXPECT_FALSE(AStar::Search(Board(), 0, 14, 12).empty()) << "creeps walk over mines";
}

TEST_F(Paths, TowersCannotBlockLastRoute) {
    const Path& path = AddAcross();
    Options().flyingBypass = true;
    Lay();
    EXPECT_FLOAT_EQ(path.GetDistanceToEnd(), 8);
    const UnitCreep& creep = match.Alone("Creep_Base");
    match.game.WaitUntil([&] { return creep.GetPos().x > -1.2f; });
    Wall({8, 3});
    // Only node 13 is left in the fourth column, so the way goes one row up and one down again: 8
    // + 2 = 10.
    EXPECT_FLOAT_EQ(path.GetDistanceToEnd(), 10);
    const std::vector<int> nodes = Walk(creep);
    EXPECT_EQ(std::ranges::count(nodes, 13), 1);
    EXPECT_EQ(std::ranges::count(nodes, 8), 0);
    EXPECT_EQ(Walk(match.Alone("Creep_Summoned_Coop")), (std::vector{5, 6, 7, 8, 9}))
        << "flying creeps should ignore towers";

    // The creep needs 5 and 9 to enter and leave, and 12, 13 and 14 to get around the tower on 8.
    // A tower on 6, 7 or 11 would still leave a detour.
    for (const int node : {5, 9, 12, 13, 14}) EXPECT_FALSE(Board().IsFree(*Board().GetNode(node))) << node;
    for (const int node : {6, 7, 11}) EXPECT_TRUE(Board().IsFree(*Board().GetNode(node))) << node;
    TowerManager::RemoveTowerImmediate(match.TowerOn(8));
    match.game.PlayFrames();
    EXPECT_FLOAT_EQ(path.GetDistanceToEnd(), 8);
}

TEST_F(Paths, CreepsTurnBackWhenBoardCloses) {
    Path& across = AddAcross();
    Path& around = Add({At(-4, -2.5f), At(-4, 0), At(4, 0)});
    const Path& start = Add({At(-6, -2.5f), At(-5, -2.5f)}, {&around, &across});
    Lay();
    const UnitCreep& creep = match.Alone("Creep_Base");
    // Walls are built when the creep has already passed the middle of node 6, so it is on the
    // board when its way ahead closes.
    match.game.WaitUntil([&] { return creep.GetPos().x > -0.8f; });
    EXPECT_EQ(creep.path, &across);
    Wall({3, 13});
    // Closing the board is allowed here, because creeps at the start can still go around it and
    // the one on the board can walk back.
    ASSERT_TRUE(PathRerouter::CheckForNode(Board(), 8));
    Wall({8});
    EXPECT_TRUE(creep.reverse);
    EXPECT_EQ(start.GetNextShortestPath(false), &around);
    EXPECT_TRUE(std::isinf(across.GetDistanceToEnd()));

    // Leaves node 5 as the only way out on the left.
    Wall({0, 10});
    EXPECT_FALSE(PathRerouter::CheckForNode(Board(), 5)) << "the creep would be shut in";
    EXPECT_EQ(Walk(creep), (std::vector{6, 5}));
    EXPECT_NEAR(creep.GetPos().z, 0, 0.06f);
}

TEST_F(Paths, ForkLeadsToOpenExit) {
    Path &right = Add({At(3, -2.5f), At(4, -2.5f)}), &up = Add({At(0, 0), At(0, 9)});
    // The board is the last waypoint, so the node where creeps leave it depends on the next path:
    // 9 for the right exit, 12 for the upper one.
    Add({At(-4, -2.5f), Board().object}, {&up, &right});
    Lay();
    EXPECT_EQ(Walk(match.Alone("Creep_Base")), (std::vector{5, 6, 7, 8, 9}));

    const UnitCreep& creep = match.Alone("Creep_Base");
    match.game.WaitUntil([&] { return creep.GetPos().x > -1.2f; });
    Wall({3, 8, 13});
    // With the right exit walled off, node 12 is the only way to the remaining one.
    EXPECT_FALSE(PathRerouter::CheckForNode(Board(), 12));
    EXPECT_EQ(Walk(creep).back(), 12);
    EXPECT_NEAR(creep.GetPos().z, 9, 0.06f);
}

} // namespace
