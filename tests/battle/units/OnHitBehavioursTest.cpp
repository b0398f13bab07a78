/*
 * Checks the behaviours that change or add to a tower's attacks, such as chains, lasers, portals
 * and ricochets. Each is added to a tower by its type name with fields in JSON. Most tests then
 * call OnHit or OnShoot themselves with a fixed attack, so that the effect of the behaviour can be
 * seen apart from an ordinary shot. The ricochet test lets the tower shoot by itself, and the
 * flame display is checked on a tower built from its card.
 */
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "engine/world/LineRenderer.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/ItemConstants.h"
#include "game/battle/looks/units/FlameVis.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/traps/TrapObject.h"
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// Adds a behaviour with these fields, as the content would.
OnHitBehaviour& Add(Unit& unit, const char* name, const char* fields) {
    // The name has to be a known component type, as the result of the search is used directly. The
    // type must also derive from OnHitBehaviour, or the cast to a reference throws.
    auto* component = unit.object->AddComponent(*engine::ComponentType::Find(name));
    component->Describe(engine::JsonReader(fields).Root());
    return dynamic_cast<OnHitBehaviour&>(*component);
}

TEST(OnHitBehaviours, ChainsHitNearestAndFade) {
    struct Case {
        const char* fields;
        float first, second, third, fourth;
    };
    // Damage expected for the creeps at x = 0 to 3. In the first row the chain deals 100, 70 and
    // 49, each 0.7 of the one before, and the first target's part is added to the attack's own
    // 100. Without decay each part is 70, so the first target gets 170. In the last row the
    // tower's level lengthens the chain to all four creeps.
    const Case cases[] = {
        {R"({})", 200, 70, 49, 0},
        {R"({"decayChainDamage": false, "applyChainDamageToFirstTarget": false})", 100, 70, 70, 0},
        {R"({"chainCount": 1})", 170, 0, 0, 0},
        {R"({"scaleChainCountWithStars": true, "decayChainDamage": false})", 170, 70, 70, 70},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.fields);
        Battle battle;
        UnitTower& tower = battle.Tower({});
        // Level 3 is used as an index, so the tower needs four sets of stats.
        tower.statsList.resize(4);
        tower.level = 3;
        UnitCreep* creeps[4];
        // The creeps are created out of order, so a chain that followed the list of units instead
        // of the distance would fail. Each pointer is still stored by position.
        for (int i : {2, 0, 3, 1}) creeps[i] = &battle.Creep(HP(1000), {static_cast<float>(i), 0, 0});
        const AttackPtr attack = AttackInfo::Fixed(&tower, *creeps[0], 100, true);
        attack->aoeDamageBase = 100;
        Add(tower, "ChainDamage", each.fields).OnHit(tower, *creeps[0], *attack);
        EXPECT_FLOAT_EQ(attack->damage, each.first);
        // The first target's part only raises the damage of the attack. Its hit points don't
        // change, because the attack itself is never applied here.
        EXPECT_EQ(creeps[0]->hp, 1000);
        EXPECT_FLOAT_EQ(1000 - creeps[1]->hp, each.second);
        EXPECT_FLOAT_EQ(1000 - creeps[2]->hp, each.third);
        EXPECT_FLOAT_EQ(1000 - creeps[3]->hp, each.fourth);
    }
}

TEST(OnHitBehaviours, ScaleByDistanceAndAmmo) {
    Battle battle;
    UnitTower& tower = battle.Tower({});
    UnitCreep& creep = battle.Creep(HP(100));
    // Calls both hooks, so it serves behaviours that act on the hit as well as those that act on
    // the shot. The splash damage starts at a tenth of the damage and has to keep that ratio.
    const auto scaled = [&](OnHitBehaviour& behaviour) {
        const AttackPtr attack = AttackInfo::Fixed(&tower, creep, 100, true);
        attack->aoeDamageBase = 10;
        behaviour.OnHit(tower, creep, *attack);
        behaviour.OnShoot(tower, creep, *attack);
        EXPECT_FLOAT_EQ(attack->aoeDamageBase, attack->damage / 10);
        return attack->damage;
    };
    OnHitBehaviour& distance =
        Add(tower, "DistanceDamage", R"({"minDistanceMultiplier": 0.5, "maxDistanceMultiplier": 2})");
    // The factor grows from 0.5 to 2 with distance, and 1.25 at distance 4 is the middle between
    // them.
    for (const auto& [x, expected] : {std::pair{1.0f, 50.0f}, {4.0f, 125.0f}, {9.0f, 200.0f}}) {
        creep.Transform().SetPosition({x, 0, 0});
        EXPECT_FLOAT_EQ(scaled(distance), expected);
    }
    tower.statsList[0].maxAmmo = 10;
    OnHitBehaviour& flame = Add(tower, "Flame", R"({"decayedDamageMultiplier": 0.4})");
    // The factor falls from 1 with full ammo to 0.4 without any. Half the ammo gives 0.4 + 0.6 *
    // 0.5 = 0.7.
    for (const auto& [ammo, expected] : {std::pair{10, 100.0f}, {5, 70.0f}, {0, 40.0f}}) {
        tower.remainingAmmo = ammo;
        EXPECT_FLOAT_EQ(scaled(flame), expected);
    }
}

TEST(OnHitBehaviours, LaserIsVisibleWhileItSweeps) {
    Battle battle;
    UnitTower& tower = battle.Tower({}, {0, 0, 2});
    UnitCreep& creep = battle.Creep(HP(100));
    OnHitBehaviour& laser = Add(tower, "Laser", R"({"laserInterval": 2, "laserTime": 0.5, "laserObject": "Mine",
                                                    "visualizeLaserRange": true})");
    tower.attacks.onHitBehaviours.emplace_back(&laser);
    tower.cooldown = 100; // prevents it from shooting by itself
    const auto seen = [] { return engine::SceneManager::FindFirst<engine::LineRenderer>(); };
    const AttackPtr attack = AttackInfo::Fixed(&tower, creep, 1, true);
    laser.OnShoot(tower, creep, *attack);
    EXPECT_EQ(seen(), nullptr) << "only every second shot";
    // The single shot above was the first, so this loop makes shots 2 and 3, then 4 and 5. Each
    // round thus has exactly one even shot, which fires the laser.
    for (const bool towerStays : {true, false}) {
        laser.OnShoot(tower, creep, *attack);
        laser.OnShoot(tower, creep, *attack);
        // A tenth of a second, so the laser with its 0.5 seconds is still sweeping.
        battle.Steps(5);
        ASSERT_NE(seen(), nullptr);
        const auto* trap = engine::SceneManager::FindFirst<TrapObject>();
        EXPECT_EQ(seen()->points, (std::vector{tower.GetPos(), trap->Transform().Position()}));
        // In the first round the laser runs out by itself. In the second the tower is switched off
        // in the middle of the sweep, and the line has to vanish with it.
        if (towerStays) battle.game.Wait(0.6);
        else tower.object->SetActive(false);
        EXPECT_EQ(seen(), nullptr);
    }
}

TEST(OnHitBehaviours, FlameTowerShowsAmmo) {
    Battle battle;
    UnitTower& tower = battle.TowerOfCard(50, 0, {0, 0, 0});
    const auto* display = tower.object->GetComponentInChildren<FlameVis>();
    ASSERT_NE(display, nullptr);
    const int full = tower.Level().maxAmmo;
    EXPECT_FLOAT_EQ(display->towerIcon->color.r, 0.9f);
    // Doubling the maximum makes the same ammo count as half. The update has to follow, so that
    // the display shows the new share.
    tower.statsList[0].maxAmmo = 2 * full;
    tower.UpdateRemainingAmmo(full);
    EXPECT_FLOAT_EQ(display->flameSprite->Transform().LocalScale().x, 0.5f);
    EXPECT_FLOAT_EQ(display->towerIcon->color.r, 0.5f);
    EXPECT_EQ(display->towerIcon->picture, tower.icon);
}

TEST(OnHitBehaviours, OnlyKillsGrowSnowball) {
    Battle battle;
    UnitTower& tower = battle.Tower({});
    UnitCreep& creep = battle.Creep(HP(100));
    OnHitBehaviour& snowball = Add(tower, "Snowball", "{}");
    const float before = tower.GetDamageMin();
    // The creep has 100 hit points and isn't really struck, so the behaviour has to tell from the
    // attack's damage whether it kills: 99 doesn't, 100 does.
    snowball.OnHit(tower, creep, *AttackInfo::Fixed(&tower, creep, 99, true));
    EXPECT_EQ(tower.GetDamageMin(), before);
    snowball.OnHit(tower, creep, *AttackInfo::Fixed(&tower, creep, 100, true));
    EXPECT_GT(tower.GetDamageMin(), before);
    battle.game.Wait(60);
    EXPECT_GT(tower.GetDamageMin(), before) << "the growth should last for the match";
}

TEST(OnHitBehaviours, PortalSendsCreepBackOnce) {
    Battle battle;
    Stats stats;
    // At 100 percent the portal works with certainty, so the test doesn't depend on chance.
    stats.customStat = 100; // percent
    UnitTower& tower = battle.Tower(stats);
    UnitCreep& creep = battle.Creep(HP(100), {3, 0, 0});
    creep.path = &battle.PathThrough({{0, 0, 0}, {3, 0, 0}});
    OnHitBehaviour& portal = Add(tower, "Portal", "{}");
    // The first hit sends the creep to the start of its path at x = 0. The second leaves it at x =
    // 3, where it is put again before each hit.
    for (const float expected : {0.0f, 3.0f}) {
        creep.Transform().SetPosition({3, 0, 0});
        portal.OnHit(tower, creep, *AttackInfo::Fixed(&tower, creep, 1, true));
        EXPECT_EQ(creep.GetPos().x, expected);
    }
}

TEST(OnHitBehaviours, RicochetsDontRicochet) {
    Battle battle;
    Stats stats;
    stats.damageMin = stats.damageMax = 10;
    stats.attackRange = 3;
    // Long enough for a single shot during the 60 steps below, so any further damage would come
    // from a ricochet.
    stats.cooldown = 100;
    UnitTower& tower = battle.Tower(stats);
    tower.shootObject = TemplateOf<ShootObject>("Bullet");
    Add(tower, "Ricochet", R"({"ricochetPercent": 100})");
    tower.attacks.Begin();
    // The second creep stands outside the tower's range of 3 and can only be reached from the
    // first. If ricochets could bounce again, the bullet would return and leave the first below
    // 90.
    UnitCreep &first = battle.Creep(HP(100), {1, 0, 0}), &second = battle.Creep(HP(100), {4, 0, 0});
    battle.Steps(60);
    EXPECT_EQ(first.hp, 90);
    EXPECT_EQ(second.hp, 90);
}

} // namespace
