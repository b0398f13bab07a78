#include "game/battle/board/ItemConstants.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/Ability.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

constexpr float never = std::numeric_limits<float>::infinity();

Stats Attacker(float min, float max) {
    Stats stats;
    stats.damageMin = min;
    stats.damageMax = max;
    stats.critMultiplier = 2;
    return stats;
}

TEST(AttackRule, DamageIsExact) {
    Battle battle;
    struct Case {
        const char* what;
        float min, max, multiplier, critChance, reduction;
        int armor, number;
        float crit, expected;
    };
    const Case cases[] = {
        {"the lowest roll is the minimum", 10, 20, 1, 0, 0, 0, 0, 1, 10},
        {"the highest stays below the maximum: 19.9 is rounded", 10, 20, 1, 0, 0, 0, 99, 1, 20},
        {"10.5 goes to the even neighbour", 10, 11, 1, 0, 0, 0, 50, 1, 10},
        {"11.5 as well", 11, 12, 1, 0, 0, 0, 50, 1, 12},
        {"the multiplier comes after rounding", 10, 11, 1.4f, 0, 0, 0, 50, 1, 1.4f * 10},
        {"a critical hit doubles", 10, 10, 1, 0.5f, 0, 0, 0, 0.4f, 20},
        {"the crit number must be below the chance", 10, 10, 1, 0.5f, 0, 0, 0, 0.5f, 10},
        {"armour counts by the damage table", 10, 10, 1, 0, 0, 1, 0, 1, 10 * 0.85f},
        {"reduction comes last", 10, 10, 1, 0, 0.25f, 1, 0, 1, 10 * 0.85f * 0.75f},
        {"and never heals", 10, 10, 1, 0, 3, 0, 0, 1, 0},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Stats attacker = Attacker(each.min, each.max), victim = HP(100);
        attacker.damageMultiplier = each.multiplier;
        attacker.critChance = each.critChance;
        victim.armorType = each.armor;
        victim.dmgReduc = each.reduction;
        UnitTower& tower = battle.Tower(attacker);
        UnitCreep& creep = battle.Creep(victim);
        const AttackPtr attack = AttackInfo::FromUnit(tower, creep, true, {each.number, each.crit});
        EXPECT_EQ(attack->damage, each.expected);
        EXPECT_EQ(attack->aoeDamageBase, each.expected);
    }
}

TEST(AttackRule, DrawsAttackNumberBeforeCrit) {
    Battle battle;
    Stats stats = Attacker(0, 1000);
    stats.critChance = 0.5f;
    UnitTower& tower = battle.Tower(stats);
    UnitCreep& creep = battle.Creep(HP(100));
    for (int i = 0; i < 20; ++i) {
        engine::Random foreseen = Battle::PeekCombatRandom();
        const int number = foreseen.Range(0, 100);
        const bool critical = static_cast<float>(foreseen.NextDouble()) < 0.5f;
        const AttackPtr attack = AttackInfo::FromUnit(tower, creep, true);
        EXPECT_EQ(attack->mpRandomSeed, number);
        EXPECT_EQ(attack->critical, critical);
        EXPECT_EQ(Battle::PeekCombatRandom().NextBits(), foreseen.NextBits())
            << "the attack drew too many random numbers";
    }
}

TEST(AttackRule, PercentDamageHitsEachTargetOnce) {
    Battle battle;
    Stats stats = Attacker(7, 7);
    stats.damagePercent = 10;
    stats.percentBossOnly = true;
    UnitTower& tower = battle.Tower(stats);
    UnitCreep &boss = battle.Creep(HP(1000)), &creep = battle.Creep(HP(1000));
    boss.isBoss = true;
    boss.hp = 500;
    EXPECT_EQ(AttackInfo::FromUnit(tower, boss, true)->damage, 100);
    EXPECT_EQ(AttackInfo::FromUnit(tower, boss, true)->damage, 7);
    EXPECT_EQ(AttackInfo::FromUnit(tower, creep, true)->damage, 7) << "only bosses should take percent damage";
}

TEST(AttackRule, InstantDeathSparesLargeCreepsAndBosses) {
    Battle battle;
    Stats stats = Attacker(5, 5);
    stats.instantKillChance = 1;
    UnitTower& tower = battle.Tower(stats);
    UnitCreep &small = battle.Creep(HP(300)), &large = battle.Creep(HP(300)), &boss = battle.Creep(HP(300));
    large.isLargeCreep = boss.isBoss = true;
    const AttackPtr killing = AttackInfo::FromUnit(tower, small, true);
    EXPECT_EQ(killing->damage, 300);
    ASSERT_EQ(killing->effectList.size(), 1u);
    EXPECT_EQ(killing->effectList[0]->prefabID, ItemConstants::INSTANT_DEATH_EFFECT_PREFAB_ID);
    for (UnitCreep* big : {&large, &boss}) {
        const AttackPtr attack = AttackInfo::FromUnit(tower, *big, true);
        EXPECT_TRUE(attack->instantKill);
        EXPECT_EQ(attack->damage, 5);
    }
}

TEST(AttackRule, OnlyStrongSideCritsImmuneTargets) {
    Battle battle;
    Stats stats = Attacker(10, 10), immune = HP(100);
    stats.critChance = 1;
    immune.critReduc = never;
    UnitCreep& creep = battle.Creep(immune);
    struct Case {
        int sidePercent;
        bool multiplies;
        float expected;
    };
    for (const Case& each : {Case{200, false, 10}, {200, true, 10}, {250, false, 15}, {250, true, 10}}) {
        GameController::match.player.critMultiplier = static_cast<float>(each.sidePercent) / 100;
        stats.critIsMultiplicative = each.multiplies;
        EXPECT_EQ(AttackInfo::FromUnit(battle.Tower(stats), creep, true)->damage, each.expected) << each.sidePercent;
    }
}

TEST(AttackRule, AbilitiesDrawFromTargetsSide) {
    Battle battle;
    Ability ability;
    ability.stats.damageMin = 0;
    ability.stats.damageMax = 1000;
    ability.stats.damagePerLevel = true;
    UnitCreep& creep = battle.Creep(HP(100));
    engine::Random foreseen = Battle::PeekCombatRandom();
    foreseen.NextDouble(); // decides whether the hit is critical
    const float roll = static_cast<float>(foreseen.NextDouble());
    const AttackPtr attack = AttackInfo::FromAbility(ability, creep, false, nullptr, nullptr);
    EXPECT_EQ(attack->damage, std::nearbyint(roll * 1000));
    foreseen.NextDouble(); // decides whether the attack hits
    EXPECT_EQ(Battle::PeekCombatRandom().NextBits(), foreseen.NextBits());
}

} // namespace
