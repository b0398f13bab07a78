/*
 * Checks which units a tower picks as targets and which ones ActiveUnits finds around it.
 * ScanForTarget keeps a target that is still in reach, so tests that want a new choice clear
 * attackTarget first. Reach is the range plus 0.25, which explains the distances just above and
 * below 2.25. Other tests cover extra targets, the field of view, the two boards and the paths of
 * a co-op match.
 */
#include "game/battle/units/ActiveUnits.h"
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

Stats Range(float range, float bonusTargets = 0) {
    Stats stats;
    stats.attackRange = range;
    stats.bonusTargets = bonusTargets;
    return stats;
}

TEST(TargetScan, FollowsTargetMode) {
    Battle battle;
    UnitTower& tower = battle.Tower(Range(10));
    // Each creep is best in one respect only. The one furthest from the tower is furthest along
    // its path, so distance and progress can't be confused.
    UnitCreep &near = battle.Creep(HP(50), {1, 0, 0}), &strong = battle.Creep(HP(90), {2, 0, 0}),
              &weak = battle.Creep(HP(10), {3, 0, 0}), &ahead = battle.Creep(HP(50), {4, 0, 0});
    ahead.wpIdx = 3;
    const std::pair<TargetMode, UnitCreep*> cases[] = {
        {TargetMode::NearestToDestination, &ahead},
        {TargetMode::NearestToSelf, &near},
        {TargetMode::MostHP, &strong},
        {TargetMode::LeastHP, &weak},
        {TargetMode::NearestToDestinationNoStatusEffect, &ahead},
    };
    for (const auto& [mode, expected] : cases) {
        tower.targetMode = mode;
        // Without this the tower would hold on to the target of the previous mode.
        tower.attackTarget = nullptr;
        tower.ScanForTarget();
        EXPECT_EQ(tower.attackTarget, expected) << static_cast<int>(mode);
    }
    // In the last mode, towers prefer targets that don't have their effect yet.
    auto mark = std::make_shared<Effect>();
    // Marks the effect as coming from this tower, so that the scan recognises it on the creep.
    mark->SetType(0, tower);
    ahead.ApplyEffect(mark);
    tower.attackTarget = nullptr;
    tower.ScanForTarget();
    EXPECT_NE(tower.attackTarget, &ahead);
}

TEST(TargetScan, ExtraTargetsAreDifferent) {
    for (const TargetMode mode : {TargetMode::NearestToSelf, TargetMode::Random}) {
        Battle battle;
        // Two bonus targets allow three in all, but there are never more than two creeps. The list
        // has to stay shorter rather than name a creep twice.
        UnitTower& tower = battle.Tower(Range(10, 2));
        tower.targetMode = mode;
        UnitCreep& first = battle.Creep(HP(5), {1, 0, 0});
        tower.ScanForTarget();
        EXPECT_EQ(tower.allAttackTargets.size(), 1u);
        UnitCreep& second = battle.Creep(HP(5), {2, 0, 0});
        tower.attackTarget = nullptr;
        tower.ScanForTarget();
        ASSERT_EQ(tower.allAttackTargets.size(), 2u);
        EXPECT_NE(tower.allAttackTargets[0], tower.allAttackTargets[1]);
        // The main target is the last entry here, not the first.
        EXPECT_EQ(tower.attackTarget, tower.allAttackTargets[1]);
        first.Destroyed(false);
        second.Destroyed(false);
    }
}

TEST(TargetScan, KeepsTargetUntilOutOfRange) {
    Battle battle;
    UnitTower& tower = battle.Tower(Range(2));
    // The other creep is closer all the time, so a tower that chose anew at each scan would switch
    // at once.
    UnitCreep &held = battle.Creep(HP(5), {1, 0, 0}), &other = battle.Creep(HP(5), {0.5f, 0, 0});
    tower.attackTarget = &held;
    // Exactly at the edge, 2 + 0.25, a target that is already held is kept. A hundredth further it
    // is lost.
    held.Transform().SetPosition({2.25f, 0, 0});
    tower.ScanForTarget();
    EXPECT_EQ(tower.attackTarget, &held);
    held.Transform().SetPosition({2.26f, 0, 0});
    tower.ScanForTarget();
    EXPECT_EQ(tower.attackTarget, &other);
    other.Transform().SetPosition({5, 0, 0});
    tower.ScanForTarget();
    EXPECT_FALSE(tower.attackTarget);
    EXPECT_TRUE(tower.allAttackTargets.empty()) << "the tower would keep shooting at a creep that has left";
}

TEST(TargetScan, SeesOnlyItsFieldOfView) {
    Battle battle;
    UnitTower& tower = battle.Tower(Range(10));
    // The view reaches 45 degrees to either side of its direction, where 0 points along z and 90
    // along x.
    tower.targetingFov = 90;
    tower.targetingDir = 90; // to the right
    // From the tower the creep at (3, 2.9) is about 44 degrees off the direction, just inside.
    // Swapping the values to (2.9, 3) makes it about 46, just outside. The creep straight ahead is
    // 90 degrees off.
    UnitCreep &ahead = battle.Creep(HP(5), {0, 0, 1}), &right = battle.Creep(HP(5), {3, 0, 2.9f});
    tower.ScanForTarget();
    EXPECT_EQ(tower.attackTarget, &right);
    right.Transform().SetPosition({2.9f, 0, 3});
    tower.attackTarget = nullptr;
    tower.ScanForTarget();
    EXPECT_FALSE(tower.attackTarget);
    EXPECT_FALSE(ahead.IsDestroyed());
}

TEST(ActiveUnits, FindUnitsOfOwnBoardInRange) {
    Battle battle;
    UnitTower& tower = battle.Tower(Range(2));
    UnitCreep &creep = battle.Creep(HP(5), {2.25f, 0, 0}), &other = battle.Creep(HP(5), {1, 0, 0}, false);
    std::vector<Unit*> found;
    ActiveUnits::GetUnitsWithinRange(found, tower);
    // A search leaves out units exactly at the edge, whereas a scan keeps a target it already
    // holds there.
    EXPECT_TRUE(found.empty()) << "exactly at the edge";
    creep.Transform().SetPosition({2.2499f, 0, 0});
    ActiveUnits::GetUnitsWithinRange(found, tower);
    // The other creep is nearer but belongs to the other board, so it isn't listed.
    EXPECT_EQ(found, std::vector<Unit*>{&creep});
    ActiveUnits::GetOppCreepsWithinRange(found, tower, {0, 0, 0}, 2);
    // The list now holds just this creep, so each search empties it before adding what it finds.
    EXPECT_EQ(found, std::vector<Unit*>{&other});
    // The range of 5 easily covers the creep, so only the restriction to ground units can exclude
    // it.
    creep.flying = true;
    ActiveUnits::GetUnitsWithinRange(found, tower, 5, TargetGroup::Ground);
    EXPECT_TRUE(found.empty());

    // In co-op, creeps on the other path are only found once they head for their third waypoint.
    GameControl::Instance()->gameMode = GameControl::GameMode::Coop;
    engine::SceneObject* way = engine::SceneObject::Create("Path_Opponent");
    other.path = way->AddComponent<Path>();
    ActiveUnits::GetUnitsWithinRange(found, tower, 5, TargetGroup::All);
    EXPECT_TRUE(found.empty());
    // Waypoints count from 0, so 2 is the third. Nothing else changes between the two searches.
    other.wpIdx = 2;
    ActiveUnits::GetUnitsWithinRange(found, tower, 5, TargetGroup::All);
    EXPECT_EQ(found, std::vector<Unit*>{&other});
}

} // namespace
