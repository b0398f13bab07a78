#include "engine/scene/Scene.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/shots/ShootObject.h"
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

Stats Gun(float damage, float cooldown) {
    Stats stats;
    stats.damageMin = stats.damageMax = damage;
    stats.attackRange = 5;
    stats.cooldown = cooldown;
    return stats;
}
std::size_t ShotsInTheAir() {
    return std::ranges::count_if(engine::SceneManager::FindAll<ShootObject>(), &ShootObject::IsFlying);
}

TEST(AttackCycle, OnlyLastShootPointDealsDamage) {
    Battle battle;
    UnitTower& tower = battle.Tower(Gun(10, 5));
    tower.shootObject = TemplateOf<ShootObject>("Bullet");
    tower.attacks.shootPoint = {tower.object, tower.object, tower.object};
    UnitCreep& creep = battle.Creep(HP(100));
    battle.Steps(2);
    EXPECT_EQ(ShotsInTheAir(), 1u);
    battle.Steps(15); // the second shot has left, the third hasn't
    EXPECT_EQ(creep.hp, 100);
    battle.Steps(15);
    EXPECT_EQ(creep.hp, 90);
    EXPECT_EQ(tower.attackCount, 1);
    EXPECT_EQ(ShotsInTheAir(), 0u);
}

TEST(AttackCycle, SwitchesAndStopsWithoutAmmo) {
    Battle battle;
    Stats stats = Gun(10, 0.2f);
    stats.switchInterval = 3;
    stats.useSwitchDamage = true;
    stats.switchDamageMin = stats.switchDamageMax = 100;
    stats.useAmmo = true;
    stats.maxAmmo = 7;
    UnitTower& tower = battle.Tower(stats);
    tower.shootObject = TemplateOf<ShootObject>("Bullet");
    UnitCreep& creep = battle.Creep(HP(1000));
    std::vector<float> hits;
    float before = creep.hp;
    for (int i = 0; i < 150; ++i) {
        battle.Steps(1);
        if (creep.hp != before) hits.push_back(before - creep.hp);
        before = creep.hp;
    }
    EXPECT_EQ(hits, (std::vector<float>{10, 10, 100, 10, 10, 100, 10}));
    EXPECT_EQ(tower.remainingAmmo, 0);
}

TEST(AttackCycle, StunnedTowerReloadsWithoutShooting) {
    Battle battle;
    UnitTower& tower = battle.Tower(Gun(10, 1));
    tower.shootObject = TemplateOf<ShootObject>("Bullet");
    tower.cooldown = 1;
    UnitCreep& creep = battle.Creep(HP(100));
    auto stun = std::make_shared<Effect>();
    stun->stun = true;
    stun->duration = 2;
    tower.ApplyEffect(stun);
    battle.Steps(90);
    EXPECT_LE(tower.cooldown, 0);
    EXPECT_EQ(creep.hp, 100);
    battle.Steps(30);
    EXPECT_EQ(creep.hp, 90);
}

TEST(AttackCycle, ShotsHitOnceAfterTheirFlightTime) {
    struct Case {
        const char* shot;
        float minSeconds, maxSeconds;
    };
    // Only the fireball flies, over a distance of 4 minus the creep's radius.
    for (const Case& each :
         {Case{"Long Shot", 0.1f, 0.16f}, Case{"Zap", 0.18f, 0.24f}, Case{"Fireball", 0.4f, 0.46f}}) {
        Battle battle;
        UnitTower& tower = battle.Tower(Gun(10, 100));
        tower.shootObject = TemplateOf<ShootObject>(each.shot);
        UnitCreep& creep = battle.Creep(HP(100), {4, 0, 0});
        int steps = 0;
        while (creep.hp == 100 && steps < 100) {
            battle.Steps(1);
            ++steps;
        }
        const float seconds = static_cast<float>(steps - 1) * engine::Time::FixedStep();
        EXPECT_GE(seconds, each.minSeconds) << each.shot;
        EXPECT_LE(seconds, each.maxSeconds) << each.shot;
        battle.Steps(100);
        EXPECT_EQ(creep.hp, 90) << each.shot;
    }
}

TEST(AttackCycle, BarrelPitchesAndShotsCanHitAtOnce) {
    Battle battle;
    UnitTower& tower = battle.Tower(Gun(10, 5));
    ShootObject& lob =
        *engine::InstantiateInactive(*ShootObject::FindTemplate("Bullet")->object)->GetComponent<ShootObject>();
    lob.elevation = 1;
    lob.falloffRange = 0.1f;
    lob.speed = 0.1f;
    tower.shootObject = TemplateOf<ShootObject>(&lob);
    tower.turret.turretPivot = engine::SceneObject::Create("Turret", tower.object);
    tower.turret.barrelPivot = engine::SceneObject::Create("Barrel", tower.turret.turretPivot.Get());
    UnitCreep& creep = battle.Creep(HP(100));
    battle.Steps(5);
    EXPECT_NEAR(lob.GetElevationAngle({0, 0, 0}, {1, 0, 0}), -45, 0.01);
    EXPECT_GT((tower.turret.barrelPivot->transform.Rotation() * glm::vec3(0, 0, 1)).y, 0.6f);

    ASSERT_EQ(creep.hp, 100);
    for (ShootObject* shot : engine::SceneManager::FindAll<ShootObject>()) shot->HitImmediate();
    EXPECT_EQ(creep.hp, 90);
}

TEST(AttackCycle, AreaShotFollowsPath) {
    Battle battle;
    battle.PathThrough({{0, 0, 0}, {8, 0, 0}});
    UnitTower& tower = battle.Tower(Gun(10, 1), {0, 0, 3});
    tower.towerType = TowerType::AOE;
    auto* shot = ObjectPoolManager::Spawn(*ShootObject::FindTemplate("Bullet")->object, tower.GetPos())
                     ->GetComponent<ShootObject>();
    shot->InitShoot(AttackInfo::Fixed(&tower, tower, 0, true), tower.object, {}, -1);
    EXPECT_EQ(shot->Transform().Position(), glm::vec3(0));
    battle.Steps(6); // the shot doesn't move in the first step
    EXPECT_NEAR(shot->Transform().Position().x, 5 * 60 * engine::Time::FixedStep(), 0.001);
    shot->visControl.pathTraverseSpeed = 30;
    battle.Steps(1);
    EXPECT_NEAR(shot->Transform().Position().x, 5.5 * 60 * engine::Time::FixedStep(), 0.001);
}

TEST(AttackCycle, ShotHitsNobodyIfTargetDies) {
    Battle battle;
    UnitTower& tower = battle.Tower(Gun(10, 0.5f));
    tower.shootObject = TemplateOf<ShootObject>("Fireball");
    UnitCreep &first = battle.Creep(HP(100), {4, 0, 0}), &second = battle.Creep(HP(100), {4, 0, 0});
    battle.Steps(5);
    first.Destroyed(false);
    battle.Steps(22);
    EXPECT_EQ(second.hp, 100);
    EXPECT_EQ(ShotsInTheAir(), 1u) << "the next shot should be on its way";
    battle.Steps(25);
    EXPECT_EQ(second.hp, 90) << "a shot from the pool deals its new attack, not the last one again";
}

} // namespace
