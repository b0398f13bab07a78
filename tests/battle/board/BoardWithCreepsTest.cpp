/*
 * Plays matches in which towers and creeps meet, to check merge effects that reach the road:
 * nukes, traps, summoned creeps, stuns and geysers. `Waves` supplies the match and its creeps.
 * Most tests place towers with `Build`, trigger a merge and then let game time pass, since the
 * effects need frames to arrive. Creeps with a million hit points are used where ordinary shots
 * must not blur the result.
 */
#include "game/battle/board/TowerChanges.h"
#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/LeylineController.h"
#include "game/battle/units/traps/TrapObject.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

// Leaves just the side effects of a merge: the merged tower is removed from node 1 at once, so it
// can't shoot and both nodes are free for the next pair.
static void MergePair(int card, bool isPlayer = true, int level = 0) {
    UnitTower& dragged = MatchDriver::Build(card, 0, level, isPlayer);
    ASSERT_TRUE(TowerManager::MergeTower(dragged, MatchDriver::Build(card, 1, level, isPlayer)));
    TowerManager::RemoveTowerImmediate(MatchDriver::TowerOn(1, isPlayer));
}

/// Spawns creeps that no shot can kill, and stops them one behind the other on the player's road.
static std::vector<UnitCreep*> LineUp(Waves& match, int count) {
    // The creeps are in order of spawning, so the first is farthest along the road. The pauses of
    // 0.6 seconds create the gaps, and stopping them afterwards keeps these gaps.
    std::vector<UnitCreep*> creeps;
    for (int i = 0; i < count; ++i) {
        creeps.push_back(&match.Alone("Creep_Base", 1e6f));
        match.game.Wait(0.6);
    }
    for (UnitCreep* creep : creeps) creep->speedMultiplier = 0;
    return creeps;
}

TEST(BoardWithCreeps, DraggingMergesInVisibleMatch) {
    Waves match(MatchDriver::Duel(), MatchDriver::Visible::Yes);
    match.PlayIntro();
    match.game.Wait(2);
    for (const int node : {0, 4, 10, 14}) match.Build(Flame0, node);
    match.DragTower(0, 14);
    match.game.Wait(0.3);
    match.DragTower(10, 4);
    EXPECT_EQ(TowerManager::GetActiveTowerList(true).size(), 2u);
    EXPECT_EQ(match.TowerOn(14).level, 1);
    EXPECT_EQ(match.TowerOn(4).level, 1);
    match.game.WaitUntil([] { return GameControl::Instance()->statistics.Of(true).totalDamage > 0; }, 10, "a hit");
}

TEST(BoardWithCreeps, NukeClearsItsOwnRoad) {
    Waves match;
    LineUp(match, 3);
    MergePair(Nuke54, false);
    match.game.Wait(3);
    EXPECT_EQ(match.Creeps(true).size(), 3u) << "the opponent's nuke must not clear the player's road";

    MergePair(Nuke54);
    match.game.Wait(3);
    EXPECT_TRUE(match.Creeps(true).empty());

    LineUp(match, 2);
    // A new tower has level 0 and can't go lower, so demoting it is its end. For a Nuke, that
    // clears the road just as a merge does.
    TowerChanges::Demote(match.Build(Nuke54, 7));
    match.game.Wait(3);
    EXPECT_TRUE(match.Creeps(true).empty());
}

TEST(BoardWithCreeps, MergeCanSpawnTrapOnRoad) {
    Waves match;
    match.Alone("Creep_Base").Destroyed(false);
    UnitTower &dragged = match.Build(Barbed53, 0), &target = match.Build(Barbed53, 1);
    // Set on both towers, so that the outcome doesn't depend on which of them supplies the effect.
    dragged.mergeEffect = target.mergeEffect = MergeEffect::SpawnTrap;
    ASSERT_TRUE(TowerManager::MergeTower(dragged, target));
    // With no tower left, the trap alone can hurt the creep below. It also shows that a trap
    // outlives the towers that made it.
    TowerManager::DestroyAllTowers(true);
    EXPECT_EQ(engine::SceneManager::FindAll<TrapObject>().size(), 1u);

    const UnitCreep& creep = match.Alone("Creep_Base", 1000);
    match.game.WaitUntil([&] { return creep.hp < 1000; }, 20, "the trap");
    EXPECT_FALSE(creep.isReachedDestination);
}

TEST(BoardWithCreeps, ShotsTakeEquallyLongOnBothBoards) {
    Waves match;
    match.Alone("Creep_Base").Destroyed(false);
    std::vector<const UnitCreep*> creeps;
    for (const bool side : {true, false}) {
        // Without an offset both creeps walk the middle of their roads, so the distances from the
        // mirrored nodes are equal.
        Path::OfSide(side)->dynamicOffset = 0;
        match.Build(Freeze1, side ? 1 : TowerManager::NodeTranslator(1), 0, side);
        creeps.push_back(Waves::Manager().factory.Spawn(*UnitCreep::FindTemplate("Creep_Base"), {.hp = 1e6f}, 0,
                                                        *Path::OfSide(side)));
    }
    for (int hit = 0; hit < 5; ++hit) {
        const float before[] = {creeps[0]->hp, creeps[1]->hp};
        // Stops in the frame of the first hit on either side. The other creep must have lost hit
        // points by that same frame, or one board's shots are slower.
        match.game.WaitUntil([&] { return creeps[0]->hp < before[0] || creeps[1]->hp < before[1]; }, 10, "a hit");
        ASSERT_TRUE(creeps[0]->hp < before[0] && creeps[1]->hp < before[1]) << "hit " << hit;
    }
}

TEST(BoardWithCreeps, ConjurerSendsCreepToOpponent) {
    Waves match;
    match.PlayToWave(0);
    MergePair(Conjurer58);
    match.game.Wait(1);
    std::vector<bool> sides;
    for (const auto& each : match.arrivals)
        if (each.kind == "Creep_Summoned_PvP") sides.push_back(each.isPlayer);
    // The vector has a single element, so exactly one creep was sent, and not to the player.
    EXPECT_EQ(sides, std::vector{false});
}

TEST(BoardWithCreeps, CatapultsStunCreepsInCoop) {
    Waves match(Waves::Coop());
    // With three or more creeps present, the expected two stunned ones are a limit of the effect
    // and not of the supply.
    match.game.WaitUntil([] { return Waves::Creeps(false).size() >= 3; }, 30);
    match.Build(Critical9, 0, 0, false);
    MergePair(Catapult59, true, 1);
    match.game.Wait(0.1);
    // The stuns are added up over both roads, because in coop the targets may be on either one.
    EXPECT_EQ(std::ranges::count_if(match.Creeps(false), &Unit::IsStunned) +
                  std::ranges::count_if(match.Creeps(true), &Unit::IsStunned),
              2);
}

TEST(BoardWithCreeps, LeylinesOnMarksRaiseGeysers) {
    Waves match;
    const auto creeps = LineUp(match, 5);
    // Holds the latest state per node, as later events overwrite earlier ones.
    std::map<int, LeylineController::State> states;
    std::vector<std::string> attacks;
    LeylineController::onLeylineStateE.Subscribe(&match,
                                                 [&](UnitTower& tower, auto state) { states[tower.nodeID] = state; });
    CassetteRecorder::onActionE.Subscribe(&match, [&](std::string_view line) {
        // Keeps what follows the first comma: "SpawnLeylineAttack,4,False" becomes "4,False", the
        // number of geysers and whether the attack was powered.
        if (line.starts_with("SpawnLeylineAttack")) attacks.emplace_back(line.substr(line.find(',') + 1));
    });
    const auto nextAttack = [&] {
        // Old attacks are dropped first, so that the one returned began after this call.
        attacks.clear();
        match.game.WaitUntil([&] { return !attacks.empty(); });
        return attacks.front();
    };
    const auto marks = [] { return LeylineController::Instance()->GetLocations(true); };
    const auto geysersUnder = [](const UnitCreep* creep) {
        return std::ranges::count_if(engine::SceneManager::FindAll<TrapObject>(), [&](const TrapObject* trap) {
            return glm::distance(trap->Transform().Position(), creep->GetPos()) < 0.01f;
        });
    };
    using enum LeylineController::State;

    EXPECT_TRUE(marks().empty());
    match.Build(Leyline85, 7);
    match.game.PlayFrames(2);
    // A copy, because the marks vanish and change during the test.
    const std::vector<int> first(marks().begin(), marks().end());
    ASSERT_EQ(first.size(), 3u);
    // The tower on node 7 must stand off the marks, or it would add geysers to the counts below.
    ASSERT_EQ(std::ranges::count(first, 7), 0) << "choose another seed";
    EXPECT_EQ(nextAttack(), "0,False");

    match.Build(Leyline85, first[0], 0);
    match.Build(Leyline85, first[1], 2);
    // The towers on marks have one and three stars, which makes four geysers. The tower on node 7
    // adds none and is weakened.
    EXPECT_EQ(nextAttack(), "4,False");
    EXPECT_EQ(states, (decltype(states){{7, Weakened}, {first[0], Normal}, {first[1], Normal}}));
    // Each geyser takes a creep of its own from the front of the line, so the fifth creep gets
    // none this time.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(geysersUnder(creeps[i]), i < 4 ? 1 : 0) << i;
    const float lastCreepsHp = creeps[4]->hp;

    match.Build(Leyline85, first[2], 1);
    // All three marks are taken now: 1 + 3 + 2 stars, doubled, make twelve geysers. That is enough
    // to reach the fifth creep too.
    EXPECT_EQ(nextAttack(), "12,True");
    EXPECT_EQ(states[first[0]], Powered);
    EXPECT_TRUE(marks().empty());
    match.game.Wait(1.1);
    EXPECT_LT(creeps[4]->hp, lastCreepsHp);
    // The powered attack used up the marks, and a new set of three has appeared about a second
    // later.
    EXPECT_EQ(marks().size(), 3u);

    // Looked up while it is still active, as it is switched off together with the last Leyline
    // tower.
    const engine::SceneObject& marker = match.game.Find("LeylineMarker(Clone)");
    TowerManager::DestroyAllTowers(true);
    match.game.PlayFrames(2);
    EXPECT_TRUE(marks().empty());
    EXPECT_FALSE(marker.IsActive());
}
