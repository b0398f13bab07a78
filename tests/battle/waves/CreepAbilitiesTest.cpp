/*
 * Checks what bosses and other special creeps do to towers, to other creeps and to themselves. A
 * test builds the towers it needs, brings in a creep with Alone and lets the match run until
 * PlayToAbility sees the ability counter rise. It then compares towers, speeds, positions or
 * arrivals with the state before. Expected values mostly come from the creep's own fields, so the
 * tests keep working when the balance changes.
 */
#include "game/battle/board/TowerManager.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// Returns the sorted nodes of the player's towers that pass `test`.
template <class Test> std::vector<int> Nodes(Test test) {
    std::vector<int> nodes;
    for (const UnitTower* tower : TowerManager::GetActiveTowerList(true))
        if (test(*tower)) nodes.push_back(tower->nodeID);
    std::ranges::sort(nodes);
    return nodes;
}
void PlayToAbility(Waves& match, const UnitCreep& boss) {
    // The counter is compared with its value at the call, so a boss that has already used an
    // ability is waited for again.
    const int before = boss.abilities.bossAbilityCount;
    match.game.WaitUntil([&] { return boss.abilities.bossAbilityCount > before; }, 20, "the ability");
}

TEST(CreepAbilities, AreaAttackHitsItsShareOfTowers) {
    Waves match;
    // A number above 0 replaces the fraction but is limited by the towers there are: 5 wanted of 3
    // gives 3. Otherwise the share is rounded, with halves going to the even number, so 1.5 and
    // 2.5 both give 2. At least one tower is hit, as 1 * 0.3 shows.
    const struct {
        int towers;
        float fraction;
        int number;
        std::size_t hit;
    } cases[] = {{1, 0.3f, 0, 1}, {3, 0.5f, 0, 2}, {5, 0.5f, 0, 2}, {3, 1, 5, 3}, {5, 0.2f, 4, 4}};
    for (const auto& each : cases) {
        // Removes the towers of the previous case, whose number and effects would distort the
        // count.
        TowerManager::DestroyAllTowers(true);
        for (int node = 0; node < each.towers; ++node) match.Build(0, node);
        UnitCreep& king = match.Alone("Boss_King");
        king.AOEfraction = each.fraction;
        king.AOEspecifiedNumber = each.number;
        PlayToAbility(match, king);
        EXPECT_EQ(Nodes([](const UnitTower& tower) { return tower.effects.IsEffectActive(217); }).size(), each.hit)
            << each.towers;
        Waves::KillAll();
    }
}

TEST(CreepAbilities, GolemStunsNeighboursThenHeals) {
    Waves match;
    match.Build(0, 5);
    match.Build(0, 9);
    UnitCreep& golem = match.Alone("Boss_Golem");
    // One loop ends the change of types after a single heal, and half the hit points leave room
    // for that heal to show.
    golem.abilities.MultiCreepTypeLoops = 1;
    golem.hp /= 2;
    PlayToAbility(match, golem);
    EXPECT_EQ(Nodes([](const UnitTower& tower) { return tower.IsStunned(); }), std::vector{5});
    match.game.PlayFrames();
    const glm::vec3 place = golem.GetPos();
    // The golem stands still for half of stopToAttackCooldown. The two waits look 0.1 seconds
    // before and after that moment.
    match.game.Wait(golem.abilities.stopToAttackCooldown / 2 - 0.1);
    EXPECT_EQ(golem.GetPos(), place);
    match.game.Wait(0.2);
    EXPECT_NE(golem.GetPos(), place);

    match.game.WaitUntil([&] { return golem.abilities.creepType == CreepType::Default; });
    EXPECT_NEAR(golem.GetHPRatio(), 0.5f + golem.abilities.healPercentage / 100, 0.001f);
}

TEST(CreepAbilities, DragonTakesStarFromBestTower) {
    Waves match;
    match.Build(0, 0, 1);
    match.Build(0, 7, 3);
    const UnitCreep& dragon = match.Alone("Boss_Dragon");
    PlayToAbility(match, dragon);
    match.game.Wait(1.5);
    // Only the tower with the higher level loses a star, from 3 to 2, and the dragon must be
    // moving again afterwards.
    EXPECT_EQ(match.TowerOn(0).level, 1);
    EXPECT_EQ(match.TowerOn(7).level, 2);
    EXPECT_GT(dragon.currentSpeed, 0);
}

TEST(CreepAbilities, DragonWalksOnAfterLastTower) {
    Waves match;
    match.Build(0, 7);
    const UnitCreep& dragon = match.Alone("Boss_Dragon");
    PlayToAbility(match, dragon);
    // Nothing here kills the dragon, so the board only empties when it arrives. A dragon left
    // standing without a target would run into the time limit.
    match.game.WaitUntil([] { return Waves::Creeps(true).empty(); }, 120, "its arrival");
}

TEST(CreepAbilities, MageRebuildsAndJesterMovesTowers) {
    Waves match;
    // Each tower gets a different level, so a star lost or doubled by moving or rebuilding would
    // change the set of levels.
    for (int node = 0; node < 5; ++node) match.Build(0, node, node);
    const auto all = [](const UnitTower&) { return true; };
    const auto stars = [] {
        std::multiset<int> levels;
        for (const UnitTower* tower : TowerManager::GetActiveTowerList(true)) levels.insert(tower->level);
        return levels;
    };
    PlayToAbility(match, match.Alone("Boss_Jester"));
    EXPECT_NE(Nodes(all), (std::vector{0, 1, 2, 3, 4}));
    EXPECT_EQ(stars(), (std::multiset{0, 1, 2, 3, 4}));
    EXPECT_EQ(Nodes([](const UnitTower& tower) { return tower.PlayerInfoStaticId == 0; }).size(), 5u);
    Waves::KillAll();

    const std::vector<int> nodes = Nodes(all);
    // Rebuilt towers are recognised by a higher ID. This relies on IDs that grow and on the newest
    // tower being last in the list.
    const int newest = TowerManager::GetActiveTowerList(true).back()->instanceID;
    const UnitCreep& mage = match.Alone("Boss_Mage");
    PlayToAbility(match, mage);
    match.game.Wait(1);
    EXPECT_EQ(Nodes(all), nodes);
    EXPECT_EQ(stars(), (std::multiset{0, 1, 2, 3, 4}));
    EXPECT_EQ(std::ssize(Nodes([&](const UnitTower& tower) { return tower.instanceID > newest; })),
              mage.AOEspecifiedNumber);
}

TEST(CreepAbilities, BoarDashesAtTripleSpeed) {
    Waves match;
    const UnitCreep& boar = match.Alone("Boss_Boar");
    const float speed = boar.GetSpeed();
    match.game.WaitUntil([&] { return boar.GetSpeed() > speed; });
    EXPECT_FLOAT_EQ(boar.GetSpeed(), 3 * speed);
    const double began = FightClock::Now();
    // The comparison is exact, so the dash must restore the very same speed and not merely divide
    // it back to something close.
    match.game.WaitUntil([&] { return boar.GetSpeed() == speed; });
    EXPECT_NEAR(FightClock::Now() - began, boar.GetCooldown() / 2, 0.05);
}

TEST(CreepAbilities, GuardsAndSlimeletsSpawnInPlace) {
    Waves match;
    UnitCreep& queen = match.Alone("Boss_Queen", 1000);
    PlayToAbility(match, queen);
    const SubCreeps& guards = queen.abilities.spawner;
    ASSERT_EQ(std::ssize(Waves::Creeps(true)), 1 + guards.count);
    EXPECT_LT(glm::distance(Waves::Creeps(true).back()->GetPos(), queen.path->GetSpawnPoint()), 0.2f);
    // Guards inherit a share of the queen's 1000 hit points and of the 100 hammers that a boss
    // pays at this stage.
    EXPECT_FLOAT_EQ(match.arrivals.back().hp, 1000 * guards.mulHP);
    EXPECT_EQ(match.arrivals.back().hammers, std::lround(100 * guards.mulRsc));
    Waves::KillAll();

    UnitCreep& slime = match.Alone("Boss_Slime");
    // The slime walks on first, so that its place of death differs clearly from the start of the
    // road.
    match.game.Wait(15);
    const float left = slime.GetDistToEnd();
    slime.Destroyed(true);
    ASSERT_EQ(std::ssize(Waves::Creeps(true)), slime.abilities.spawnOnDestroyed.count);
    // The young must be entered in the wave's count, or the wave would pass for finished while
    // they are still walking.
    EXPECT_EQ(Waves::Manager().waveList[0].player.activeUnitCount, slime.abilities.spawnOnDestroyed.count);
    match.game.PlayFrames();
    for (const UnitCreep* young : Waves::Creeps(true)) EXPECT_NEAR(young->GetDistToEnd(), left, 0.7f);
}

TEST(CreepAbilities, SupportLastsWhileOneGiverIsNear) {
    Waves match;
    UnitCreep* drummers[] = {&match.Alone("Boss_Drummer"), &match.Alone("Boss_Drummer")};
    for (UnitCreep* drummer : drummers) {
        // Without further types to change to, both drummers keep giving support for the whole
        // test.
        drummer->abilities.multiTypeCreep.clear();
        drummer->abilities.creepType = CreepType::Support;
    }
    const UnitCreep& creep = match.Alone("Creep_Recruit");
    const float speed = creep.GetSpeed();
    match.game.Wait(1.5);
    EXPECT_GT(creep.GetSpeed(), speed);
    // Losing one giver must not end the support that the other still gives. It ends when the creep
    // is about attackRange away from the remaining drummer.
    drummers[0]->Destroyed(true);
    match.game.Wait(0.3);
    EXPECT_GT(creep.GetSpeed(), speed);
    match.game.WaitUntil([&] { return creep.GetSpeed() == speed; });
    EXPECT_NEAR(glm::distance(creep.GetPos(), drummers[1]->GetPos()), drummers[1]->Get(&Stats::attackRange), 0.4f);
}

TEST(CreepAbilities, PooledCreepStartsFresh) {
    Waves match;
    match.Build(1, 0, 3);
    std::set<const UnitCreep*> used;
    for (int life = 0; life < 5; ++life) {
        // A value of -1 selects the hit points of the kind's own level. Alternating it with 1e9
        // shows whether a reused creep keeps the old value.
        UnitCreep& boar = match.Alone("Boss_Boar", life % 2 == 0 ? 1e9f : -1);
        const UnitCreep& kind = *UnitCreep::FindTemplate("Boss_Boar");
        used.insert(&boar);
        EXPECT_EQ(boar.hp, life % 2 == 0 ? 1e9f : kind.Level().hp);
        EXPECT_EQ(boar.GetSpeed(), kind.Level().speed);
        EXPECT_FALSE(boar.isReachedDestination);
        EXPECT_EQ(boar.wpIdx, 0);
        // So many hit points keep the boar alive under fire from the tower until it reaches the
        // state wanted here.
        boar.hp = 1e9f;
        // The first life ends at the destination and the others in the middle of a dash, so both
        // the arrival and the raised speed have to be reset for the next life.
        if (life == 0) match.game.WaitUntil([&] { return boar.isReachedDestination; }, 60);
        else match.game.WaitUntil([&] { return boar.speedMultiplier > 1; });
        boar.Destroyed(true);
        match.game.Wait(1.5);
    }
    EXPECT_LT(used.size(), 3u);
    // Only the first of the five lives arrived, and that boss costs two lives.
    EXPECT_EQ(GameControl::GetLife(true), Waves::lives - 2);
}

} // namespace
