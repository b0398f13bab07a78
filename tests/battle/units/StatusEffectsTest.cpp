/*
 * Checks how effects on a unit combine, last and end, mostly by reading the speed of a creep that
 * has a base speed of 2. Make builds an effect that lasts a second, which is 50 steps of the
 * battle, and the tests then set the fields they are about. They cover limits on slows, stacks,
 * groups, immunity and damage by percentage. The last test needs no effects and checks how stats
 * are limited and switched when they are read.
 */
#include "tests/battle/Battle.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

std::shared_ptr<Effect> Make(int id, Effect::EffType type, float speed, float cap = 0) {
    auto effect = std::make_shared<Effect>();
    // An AdditiveMultiplier also starts out as a modifier and then gets its own type below. For a
    // multiplier the speed is a factor, for a modifier it is an amount to add.
    if (type == Effect::EffType::Multiplier) effect->SetAsMultiplier(true);
    else effect->SetAsModifier(true);
    effect->effType = type;
    effect->prefabID = id;
    effect->duration = 1;
    effect->stats.speed = speed;
    effect->stats.speedReduceCap = cap;
    return effect;
}
constexpr auto multiplies = Effect::EffType::Multiplier;

Stats Speed(float speed) {
    Stats stats;
    stats.speed = speed;
    return stats;
}

TEST(StatusEffects, SlowsHaveFloorAndEnd) {
    Battle battle;
    UnitCreep& creep = battle.Creep(Speed(2));
    creep.ApplyEffect(Make(1, multiplies, 0.5f, 0.3f));
    EXPECT_EQ(creep.GetSpeed(), 1);
    creep.ApplyEffect(Make(2, multiplies, 0.5f, 0.4f));
    // Both slows together would give 2 * 0.25 = 0.5. The lower of the two caps sets the floor, so
    // the speed stops at 0.6 and not at 0.8.
    EXPECT_EQ(creep.GetSpeed(), 2 * 0.3f);
    // One step more than the second both effects last.
    battle.Steps(51);
    EXPECT_EQ(creep.GetSpeed(), 2);
}

TEST(StatusEffects, AdditiveSlowNeverSpeedsUp) {
    Battle battle;
    UnitCreep& creep = battle.Creep(Speed(2));
    creep.ApplyEffect(Make(1, Effect::EffType::Modifier, -0.5f, 0.3f));
    EXPECT_EQ(creep.GetSpeed(), 1.5f);
    creep.ApplyEffect(Make(2, Effect::EffType::AdditiveMultiplier, -0.5f, 0.3f));
    // The modifier is taken off first, 2 - 0.5 = 1.5, and the additive multiplier then halves this
    // to 0.75. That is still above the floor of 0.6.
    EXPECT_EQ(creep.GetSpeed(), 0.75f);
}

TEST(StatusEffects, StackRefreshOrAreRefused) {
    Battle battle;
    UnitCreep& creep = battle.Creep(Speed(2));
    const auto single = Make(1, multiplies, 0.9f), stacking = Make(2, multiplies, 0.9f);
    stacking->stackable = true;
    stacking->maxStacks = 3;
    for (int i = 0; i < 4; ++i) {
        creep.ApplyEffect(single);
        creep.ApplyEffect(stacking);
    }
    // Four applications leave one entry of the plain effect, which is renewed each time, and three
    // of the stacking one, which refuses the fourth.
    EXPECT_EQ(creep.effects.allEffectList.size(), 1u + 3u);

    battle.Steps(30);
    // Renewed after 0.6 seconds, the plain effect lasts until 1.6. The check comes at 1.2, when
    // the stacks have run out.
    creep.ApplyEffect(single);
    battle.Steps(30);
    EXPECT_TRUE(creep.effects.IsEffectActive(1)) << "it was refreshed";
    EXPECT_FALSE(creep.effects.IsEffectActive(2));

    const auto stun = Make(3, multiplies, 1);
    stun->duration = 0.1f;
    stun->stun = true;
    stun->tempImmunity = 1;
    creep.ApplyEffect(stun);
    EXPECT_TRUE(creep.IsStunned());
    // The stun lasts 5 steps, so it is over by now while the immunity still holds.
    battle.Steps(10);
    creep.ApplyEffect(stun);
    EXPECT_FALSE(creep.IsStunned()) << "it is immune for a second";
    // This is 1.1 seconds after the first stun but only 0.9 after the refused one, so a refused
    // stun must not start the immunity anew.
    battle.Steps(45);
    creep.ApplyEffect(stun);
    EXPECT_TRUE(creep.IsStunned());
}

TEST(StatusEffects, PercentWoundKeepsItsShare) {
    Battle battle;
    UnitCreep& creep = battle.Creep(Speed(2));
    // Sets both the maximum and the current hit points, so the creep starts at full health.
    creep.statsList[0].hp = creep.hp = 1000;
    const auto wound = Make(1, Effect::EffType::Modifier, 0);
    wound->stats.hpRatePerc = -0.1f;
    wound->duration = 10;
    creep.ApplyEffect(wound);
    // These effects only slow the creep. They run beside the wound and must not change its 10
    // percent a second, which is 100 points here.
    for (int id = 2; id < 6; ++id) creep.ApplyEffect(Make(id, multiplies, 0.9f));
    battle.Steps(50); // a second
    EXPECT_NEAR(creep.hp, 900, 3);
}

TEST(StatusEffects, OnlyHighestPriorityOfGroupCounts) {
    Battle battle;
    UnitCreep& creep = battle.Creep(Speed(2));
    const auto weak = Make(1, multiplies, 0.9f), strong = Make(2, multiplies, 0.5f);
    for (const auto& effect : {weak, strong}) {
        effect->groupStacking = true;
        effect->effectGroup = "cold";
    }
    weak->groupPriority = 1;
    // The weaker effect has to outlast the stronger one, so that it can take over.
    weak->duration = 10;
    strong->groupPriority = 2;
    creep.ApplyEffect(weak);
    creep.ApplyEffect(strong);
    EXPECT_EQ(creep.GetSpeed(), 1);
    battle.Steps(51);
    // The weak effect wasn't dropped when the strong one arrived. It was only held back, and now
    // gives 2 * 0.9.
    EXPECT_EQ(creep.GetSpeed(), 2 * 0.9f);
}

TEST(StatusEffects, ImmunityBeginsAfterDelay) {
    Battle battle;
    UnitCreep& creep = battle.Creep(Speed(2));
    creep.effects.effectImmunityList = {1};
    creep.effects.immunityDelay = 0.5f;
    // The list and the delay were set on a creep already in battle, so it is switched off and on
    // and enters play again with them.
    creep.object->SetActive(false);
    creep.object->SetActive(true);
    creep.EnterPlay();
    const auto slow = Make(1, multiplies, 0.5f);
    // An endless effect can't run out by itself, so only the immunity can end it.
    slow->duration = std::numeric_limits<float>::infinity();
    creep.ApplyEffect(slow);
    // 0.4 seconds, still within the delay of 0.5. The next ten steps pass it.
    battle.Steps(20);
    EXPECT_EQ(creep.GetSpeed(), 1);
    battle.Steps(10);
    EXPECT_EQ(creep.GetSpeed(), 2) << "the effect should end with the delay";
    creep.ApplyEffect(slow);
    EXPECT_EQ(creep.GetSpeed(), 2);
}

TEST(StatusEffects, StatsFollowSwitchAndLimits) {
    Battle battle;
    Stats stats;
    stats.damageMin = 10;
    stats.switchDamageMin = 50;
    stats.useSwitchDamage = true;
    stats.aoeRange = 1;
    stats.cooldown = 3;
    stats.cooldownMultiplier = 2;
    stats.dodge = -1;
    stats.dmgReduc = 4;
    stats.saiyanPhaseCooldowns = {5, 6};
    UnitTower& tower = battle.Tower(stats);
    // The multiplier speeds the tower up: the cooldown is divided by it, 3 / 2 = 1.5.
    EXPECT_EQ(tower.GetCooldown(), 1.5f);
    EXPECT_EQ(tower.GetTimeInterval(), std::numeric_limits<float>::infinity());
    // Dodge and damage reduction are kept between 0 and 1, so -1 reads as 0 and 4 as 1.
    EXPECT_EQ(tower.GetDodge(), 0);
    EXPECT_EQ(tower.GetDmgReduction(), 1);
    // The stats allow a switched damage, but it doesn't count until the tower itself has switched.
    EXPECT_EQ(tower.GetDamageMin(), 10);
    tower.switchedBehaviour = true;
    EXPECT_EQ(tower.GetDamageMin(), 50);
    EXPECT_EQ(tower.GetAOERange(), 1) << "a switched range of 0 doesn't count";
    EXPECT_EQ(tower.GetSaiyanCooldowns(), (std::vector<float>{5, 6}));
}

} // namespace
