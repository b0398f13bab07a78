/*
 * Applies attacks to creeps and checks what is left of their shield and hit points, as well as the
 * texts shown and the damage counted for the match. Most attacks have a fixed damage and no
 * attacker, while the splash test derives its attack from the stats of a tower. Damage over time
 * comes from an effect instead, so that test has to advance the battle, where 50 steps make a
 * second.
 */
#include "game/battle/match/TDCore.h"
#include "game/battle/units/databases/DamageTable.h"
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// ApplyAttack can change the damage stored in the attack, as the boss test shows, so each strike
// builds a new one.
void Strike(Unit& unit, float damage) { unit.ApplyAttack(*AttackInfo::Fixed(nullptr, unit, damage, true)); }

// The handler is a plain function and can't capture anything, so its results are kept outside the
// test.
std::vector<std::string> texts;
void Remember(const std::string& text, const glm::vec3&, bool, const std::optional<engine::Color>&) {
    texts.push_back(text);
}

TEST(Hit, ShieldTakesDamageFirst) {
    Battle battle;
    onTextOverlayE.Subscribe(&Remember);
    UnitCreep& creep = battle.Creep(HP(100, 20));
    Strike(creep, 5.7f);
    EXPECT_FLOAT_EQ(creep.sh, 14.3f);
    EXPECT_EQ(creep.hp, 100);
    EXPECT_EQ(creep.shStagger, 3);
    // The shield absorbs its last 14.3 and the other 15.7 reach the hit points, which leaves 84.3.
    Strike(creep, 30);
    EXPECT_EQ(creep.sh, 0);
    EXPECT_FLOAT_EQ(creep.hp, 100 - (30 - 14.3f));
    // Negative damage heals. Only 15.7 points are missing, but the text shows the full 50.
    Strike(creep, -50);
    EXPECT_EQ(creep.hp, 100) << "a heal stops at full hit points";
    // The first text is "5" for 5.7, so fractions are cut off and not rounded.
    EXPECT_EQ(texts, (std::vector<std::string>{"5", "30", "+ 50"}));
    // Without this, hits in later tests would still be added to the list.
    onTextOverlayE.Clear();
}

TEST(Hit, BossLosesAtMostAFifthAtOnce) {
    Battle battle;
    UnitCreep& boss = battle.Creep(HP(1000));
    boss.isBoss = true;
    // A fifth of 1000 is 200, so 900 is cut to that. The attack is kept in a variable because the
    // reduced damage is written back into it, and the statistics count this value.
    const AttackPtr attack = AttackInfo::Fixed(nullptr, boss, 900, true);
    boss.ApplyAttack(*attack);
    EXPECT_EQ(boss.hp, 800);
    EXPECT_EQ(attack->damage, 200);
    EXPECT_EQ(GameControl::Instance()->statistics.Of(true).totalDamage, 200);
}

TEST(Hit, SplashHitsNeighboursOnce) {
    Battle battle;
    Stats stats;
    stats.damageMin = stats.damageMax = 10;
    stats.aoeRange = 2;
    stats.aoeDamageRatio = 0.5f;
    UnitTower& tower = battle.Tower(stats);
    // Neighbours take 10 * 0.5 = 5. Reach is measured from the creep that was hit, at x = 1, with
    // 0.25 added to the range of 2: a distance of 2 is inside, 2.3 is not.
    UnitCreep &hit = battle.Creep(HP(8), {1, 0, 0}), &near = battle.Creep(HP(100), {3, 0, 0}),
              &weak = battle.Creep(HP(3), {2, 0, 0}), &far = battle.Creep(HP(100), {3.3f, 0, 0}),
              &otherBoard = battle.Creep(HP(100), {1, 0, 0}, false);
    hit.ApplyAttack(*AttackInfo::FromUnit(tower, hit, true));
    EXPECT_TRUE(hit.IsDestroyed());
    EXPECT_TRUE(weak.IsDestroyed());
    EXPECT_EQ(near.hp, 95);
    EXPECT_EQ(far.hp, 100) << "0.05 too far";
    EXPECT_EQ(otherBoard.hp, 100);
    // Damage beyond the remaining hit points isn't counted: 8 of 10 for the target and 3 of 5 for
    // the weak creep.
    EXPECT_EQ(GameControl::Instance()->statistics.Of(true).totalDamage, 8 + 3 + 5);
}

TEST(Hit, DamageOverTimeMeetsShieldAndArmour) {
    Battle battle;
    Stats stats = HP(100, 5);
    // A shield that recovers meanwhile would blur the sums below.
    stats.shRegen = 0;
    UnitCreep& creep = battle.Creep(stats);
    auto burn = std::make_shared<Effect>();
    burn->SetAsModifier(true);
    burn->duration = 100;
    burn->stats.hpRate = -10;
    creep.ApplyEffect(burn);
    // 10 points a second for half a second use up exactly the 5 points of shield.
    battle.Steps(25); // half a second
    EXPECT_NEAR(creep.sh, 0, 1e-4);
    EXPECT_NEAR(creep.hp, 100, 1e-3) << "the shield took all of it";
    battle.Steps(50);
    EXPECT_NEAR(creep.hp, 90, 1e-3);
    // Another 9.2 seconds cost 92 points, more than the 90 left.
    battle.Steps(460);
    EXPECT_TRUE(creep.IsDestroyed());

    Stats armoured = HP(100);
    armoured.armorType = 1;
    UnitCreep& boss = battle.Creep(armoured);
    boss.ApplyEffect(burn);
    battle.Steps(50);
    EXPECT_NEAR(boss.hp, 100 - 10 * DamageTable::GetModifier(1, 0), 1e-2) << "armour should reduce it like a hit";
    // With a modifier of 1 the check above would pass even if armour were ignored.
    ASSERT_LT(DamageTable::GetModifier(1, 0), 1);
}

} // namespace
