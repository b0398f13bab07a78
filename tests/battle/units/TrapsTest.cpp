/*
 * Checks how traps find a place on a creep path and how they act from launch until they are used
 * up. PathSteps is tested alone, as plain geometry. The trap tests set up a Battle, and most of
 * them take a trap from ObjectPoolManager, hand it a tower or target through InitTrap, then
 * advance the battle in steps and compare hit points. An ability has to be registered by
 * AddAbility before a trap can be given its ID.
 */
#include "engine/scene/Scene.h"
#include "game/battle/board/scripts/kinds/AtomicTower.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/AbilityManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/shots/ShootObjectHitEffect.h"
#include "game/battle/units/traps/NukeTrap.h"
#include "game/battle/units/traps/PathSteps.h"
#include "game/core/bundles/AssetManager.h"
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// Spacing is measured along the path, so it carries over a corner: after x = 1 only 0.2 of the
// first leg is left, and the other 0.3 goes into the second. The path is 2.2 long, so the last
// point lies at 2.0 and the end itself gets none.
TEST(PathSteps, AreEvenlySpacedAroundCorners) {
    const std::vector<glm::vec3> way{{0, 0, 0}, {1.2f, 0, 0}, {1.2f, 0, 1}};
    const PathSteps steps(way, 0.5f);
    const std::vector<glm::vec3> expected{{0, 0, 0}, {0.5f, 0, 0}, {1, 0, 0}, {1.2f, 0, 0.3f}, {1.2f, 0, 0.8f}};
    ASSERT_EQ(steps.Points().size(), expected.size());
    for (std::size_t i = 0; i < expected.size(); ++i)
        EXPECT_NEAR(glm::distance(steps.Points()[i], expected[i]), 0, 1e-5) << i;
}

TEST(PathSteps, TrapsLandOnPathNearTower) {
    const std::vector<glm::vec3> way{{0, 0, 0}, {5, 0, 0}, {10, 0, 0}};
    const PathSteps steps(way, 0.5f); // 21 points
    struct Case {
        float x;
        std::vector<int> landings; // for the random numbers 0 to 4
    };
    // Point i lies at x = i * 0.5. For the tower at x = 10, landing 17 is x = 8.5, about 1.8 away
    // and within the range of 2, while point 16 would be 2.24 away.
    for (const Case& each :
         {Case{2.4f, {3, 3, 4, 5, 6}}, Case{8, {14, 15, 16, 14, 15}}, Case{10, {17, 17, 17, 17, 17}}})
        for (int number = 0; number < 5; ++number)
            EXPECT_EQ(steps.Choose({each.x, 0, 1}, 2, number), steps.Points()[each.landings[number]])
                << each.x << ", " << number;
    const std::vector<glm::vec3> shortWay{{0, 0, 0}, {1, 0, 0}};
    // Even three points next to a tower at the end of the path must give a landing for each
    // number. Only the empty path below has none.
    for (int number = 0; number < 100; ++number) EXPECT_TRUE(PathSteps(shortWay, 0.5f).Choose({1, 0, 0}, 2, number));
    EXPECT_FALSE(PathSteps({}, 0.5f).Choose({0, 0, 0}, 2, 0));
}

/// Adds an ability that deals this damage, times the tower's stars. Returns the ability's ID.
int AddAbility(float damage) {
    Ability ability;
    ability.prefabID = 7;
    // Equal bounds take the chance out of the damage, so the tests can compare exact hit points.
    ability.stats.damageMin = ability.stats.damageMax = damage;
    ability.stats.damagePerLevel = true;
    ability.stats.aoeRange = 1;
    engine::SceneObject::Create("Abilities")->AddComponent<AbilityManager>()->abilityList = {ability};
    return ability.prefabID;
}

TEST(Traps, HitCreepsUntilUsedUp) {
    Battle battle;
    const int ability = AddAbility(10);
    UnitTower& tower = battle.Tower({}, {9, 0, 0});
    // Levels count from 0, so level 2 needs three entries and means three stars: a hit deals 10 *
    // 3 = 30.
    tower.statsList.resize(3);
    tower.level = 2;
    UnitCreep& creep = battle.Creep(HP(1000), {3, 0, 0});
    const TrapObject* mine = TrapObject::FindTemplate("Barbed Wire"); // lasts for six hits
    auto* trap = ObjectPoolManager::Spawn(*mine->object, {0, 0, 0})->GetComponent<TrapObject>();
    trap->InitTrap(tower, {{ability}}, true, nullptr);
    // The tower is gone before the first hit, so the trap must work with what it got in InitTrap.
    tower.Destroyed(false);
    battle.Steps(5);
    EXPECT_EQ(creep.hp, 1000);
    // Eight visits meet a trap with six hits: the creep drops from 970 to 820 and stays at 820 on
    // visits 7 and 8.
    for (int hit = 1; hit <= 8; ++hit) {
        creep.Transform().SetPosition({0, 0, 0});
        battle.Steps(3); // a creep that stays in the trap isn't hit again
        creep.Transform().SetPosition({3, 0, 0});
        battle.Steps(1);
        EXPECT_EQ(creep.hp, 1000 - 30 * std::min(hit, 6)) << hit;
    }
    battle.game.Wait(1); // until the effect of the last hit is over
    EXPECT_FALSE(trap->object->IsActive());
}

TEST(Traps, IgnoreCreepsWhileFlyingAndLanding) {
    Battle battle;
    const int ability = AddAbility(10);
    UnitTower& tower = battle.Tower({}, {0, 0, 2});
    battle.PathThrough({{0, 0, 0}, {1, 0, 0}}); // so short that there is only one place to land
    // One creep stands halfway between the launch at z = 2 and the landing at z = 0, the other
    // exactly on the landing place.
    UnitCreep &onTheWay = battle.Creep(HP(100), {0, 0, 1}), &below = battle.Creep(HP(100), {0, 0, 0});
    auto* trap = ObjectPoolManager::Spawn(*TrapObject::FindTemplate("Barbed Wire")->object, {0, 0, 2})
                     ->GetComponent<TrapObject>();
    trap->InitTrap(tower, {{ability}}, false, nullptr);
    battle.Steps(60);
    ASSERT_EQ(trap->Transform().Position(), glm::vec3(0));
    EXPECT_EQ(onTheWay.hp, 100);
    EXPECT_EQ(below.hp, 100);
    // A creep that was already there at the landing is hit only after leaving and coming back,
    // here by one star: 100 - 10 = 90.
    below.Transform().SetPosition({9, 0, 0});
    battle.Steps(1);
    below.Transform().SetPosition({0, 0, 0});
    battle.Steps(1);
    EXPECT_EQ(below.hp, 90);
}

TEST(Traps, CreditTheirTowersCard) {
    Battle battle;
    UnitTower& tower = battle.TowerOfCard(13, 0, {0, 0, 0});
    EXPECT_EQ(TowerSnapshot::Of(tower)->Get()->PlayerInfoStaticId, 13);
}

TEST(Traps, AtomicTowerHasOneAtomPerStar) {
    Battle battle;
    UnitTower& tower = battle.Tower({});
    tower.statsList.resize(4);
    tower.trapObject = TemplateOf<TrapObject>("Atom");
    auto* atoms = tower.object->AddComponent<AtomicTower>();
    // The order makes the count grow from two to four and then shrink to one, so surplus atoms
    // have to go as well.
    for (const int level : {1, 3, 0}) {
        tower.level = level;
        atoms->SetTrapCount();
        EXPECT_EQ(std::ssize(engine::SceneManager::FindAll<TrapObject>()), level + 1);
    }
}

TEST(Traps, NukeKillsCreepsAndHurtsBosses) {
    Battle battle;
    UnitCreep &creep = battle.Creep(HP(1e6f), {2, 0, 0}), &boss = battle.Creep(HP(1000), {1, 0, 0}),
              &far = battle.Creep(HP(10), {4, 0, 0});
    boss.isBoss = true;
    auto* nuke =
        ObjectPoolManager::Spawn(*TrapObject::FindTemplate("Nuke")->object, {0, 0, 8})->GetComponent<NukeTrap>();
    nuke->NukeRangeBase = 3;
    nuke->InitTrap(TrapObject::Placement{.target = {0, 0, 0}});
    battle.Steps(90); // the nuke flies a distance of 8, at 4 per second
    EXPECT_FALSE(creep.IsDestroyed()) << "the nuke is still flying";
    // The flight takes 8 / 4 = 2 seconds, which must end between step 90 and step 110.
    battle.Steps(20);
    EXPECT_TRUE(creep.IsDestroyed());
    // A boss loses a fifth of its 1000 hit points, while the ordinary creep dies despite having a
    // million.
    EXPECT_NEAR(boss.hp, 800, 0.01);
    EXPECT_EQ(far.hp, 10);
    battle.game.Wait(1);
    EXPECT_FALSE(nuke->object->IsActive());
}

TEST(Traps, NukeWithSkillCoversWholePath) {
    Battle battle;
    // Ordinary nukes follow the one with the skill, so a reused nuke must not keep the skill's
    // reach or blast.
    for (const bool skillStrikes : {false, true, false, false}) {
        const engine::Ref<UnitCreep> far = &battle.Creep(HP(100), {20, 0, 0});
        auto* nuke = ObjectPoolManager::Spawn(*TrapObject::FindTemplate("Nuke")->object)->GetComponent<NukeTrap>();
        nuke->InitTrap({.skillStrikes = skillStrikes});
        battle.Steps(2);
        const bool isGone = !far || far->IsDestroyed();
        EXPECT_EQ(nuke->visControl.hitEffect->object->name.starts_with("NuclearBlast"), isGone)
            << "the skill should have its own blast";
        EXPECT_TRUE(nuke->visControl.hitEffect->object->IsActive());
        EXPECT_EQ(isGone, skillStrikes);
        battle.game.Wait(1.5); // the third nuke is the first one again, from the pool
    }
}

} // namespace
