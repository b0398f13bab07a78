/*
 * Checks how perks, card levels, upgrades and hammer rules change the numbers of a match. The
 * fixture starts a duel, a test then grants perks through PerkManager or moves hammers through
 * RscManager, and the sums are read back for one side, named by a bool that is true for the
 * player. These managers are reached statically and serve both sides, so several tests also read
 * the side that should have stayed as it was. A duel begins with 90 hammers a side, and the
 * expected balances build on that.
 */
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/Perk.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Perk_DB.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "tests/support/MatchDriver.h"

#include <deque>
#include <gtest/gtest.h>

using namespace TDCore;
using EffType = Effect::EffType;
using GainType = RscManager::GainType;
using PerkType = Perk::PerkType;

namespace {

class Perks : public testing::Test {
protected:
    Perks() { match.Start(MatchDriver::Duel()); }

    /// Creates a perk for the tower, ability or effect with prefab ID 1.
    Perk& Make(PerkType type, EffType how) {
        Perk& perk = made.emplace_back();
        perk.type = type;
        perk.effType = how;
        // An AdditiveMultiplier perk carries a Multiplier effect, so the perk's own effType is
        // what tells the two ways of multiplying apart.
        perk.effect.effType = how == EffType::Modifier ? how : EffType::Multiplier;
        perk.effect.Reset();
        perk.towerPIDList = perk.abilityPIDList = perk.effectPIDList = {1};
        return perk;
    }
    // The stat is written after Make has called Reset, so that the reset can't undo it. The perk
    // goes to the player.
    void Grant(PerkType type, EffType how, Stat stat, float value) {
        Perk& perk = Make(type, how);
        perk.effect.stats.*stat = value;
        PerkManager::Grant(perk, true);
    }
    static float Damage(int card, bool isPlayer) {
        return PerkManager::OfTower(Tower_DB::GetByPlayerInfoStaticID(card)->prefabID, isPlayer).add.damageMin;
    }

    // A deque because Make hands out references that must survive later calls: emplace_back leaves
    // a deque's elements where they are. It is declared before match, so the perks are destroyed
    // after it.
    std::deque<Perk> made;
    MatchDriver match;
};

TEST_F(Perks, GainsRoundHalvesToEven) {
    // 2.5 rounds to 2 and 3.5 to 4, which takes 90 to 92 and then to 96. Rounding halves away from
    // zero would give 93 first, and would take a hammer for -0.5.
    for (const auto& [gain, held] : {std::pair{2.5f, 92}, {3.5f, 96}, {-0.5f, 96}}) {
        RscManager::GainRsc({gain, 0}, GainType::CreepKilled, true);
        EXPECT_EQ(RscManager::GetRscAmount(true), held);
    }
    // A refused payment must leave the balance whole, or the 96 couldn't be paid next.
    EXPECT_FALSE(RscManager::SpendRsc(97, true));
    EXPECT_TRUE(RscManager::SpendRsc(96, true));
    EXPECT_TRUE(RscManager::SpendRsc({0, 0}, true));
    // A list of three amounts is refused as a whole, so the 5 isn't added. The total gained is the
    // starting 90 plus 2 and 4, and spending doesn't lower it.
    match.game.ExpectError("resource list count doesn't match");
    RscManager::GainRsc({5, 0, 0}, GainType::Generic, true);
    EXPECT_EQ(RscManager::GetRscAmount(true), 0);
    EXPECT_EQ(RscManager::GetTotalRscGained(true), 96);
    EXPECT_EQ(RscManager::GetRscAmount(false), 90);
}

TEST_F(Perks, RegenerationPaysWholeHammers) {
    RscManager::Instance()->regenerateRsc = true;
    // At half a hammer a second, 1.9 seconds earn 0.95 and pay nothing yet. After 4.1 seconds 2.05
    // are earned, and both sides have received 2.
    RscManager::ModifyRegenModRate({0.5f, 0});
    match.game.Wait(1.9);
    EXPECT_EQ(RscManager::GetRscAmount(true), 90);
    match.game.Wait(2.2);
    EXPECT_EQ(RscManager::GetRscAmount(true), 92);
    EXPECT_EQ(RscManager::GetRscAmount(false), 92);
}

TEST_F(Perks, ApplyInOrderOfPurchase) {
    for (const PerkType type : {PerkType::ModifyTower, PerkType::ModifyAbility}) {
        for (const float change : {5.0f, -3.0f}) {
            Grant(type, EffType::Modifier, &Stats::damageMin, change);
            Grant(type, EffType::Modifier, &Stats::damageMax, change);
        }
        Grant(type, EffType::AdditiveMultiplier, &Stats::damagePercent, 0.2f);
        Grant(type, EffType::Multiplier, &Stats::damagePercent, 1.5f);
    }
    const PerkSum &tower = PerkManager::OfTower(1, true), &ability = PerkManager::OfAbility(1, true);
    EXPECT_EQ(tower.Apply(&Stats::damageMin, 10), 12);
    EXPECT_EQ(tower.Apply(&Stats::damageMax, 10), 15) << "no perk lowers a tower's highest damage";
    EXPECT_EQ(ability.Apply(&Stats::damageMax, 10), 12);
    // A tower's factor starts at 1, so (1 + 0.2) * 1.5 = 1.8, where the reverse order would give
    // 1.7. An ability's starts at 0, so 0.2 * 1.5 = 0.3.
    EXPECT_FLOAT_EQ(tower.mul.damagePercent, 1.8f);
    EXPECT_FLOAT_EQ(ability.mul.damagePercent, 0.3f);
    EXPECT_EQ(PerkManager::OfTower(1, false).Apply(&Stats::damageMin, 10), 10);
    EXPECT_EQ(PerkManager::OfTower(2, true).Apply(&Stats::damageMin, 10), 10);
}

TEST_F(Perks, EffectsAddBeforeMultiplying) {
    // The multiplier is granted first on purpose: the result is still (-10 - 5) * 2 = -30, not -10
    // * 2 - 5 = -25.
    Grant(PerkType::ModifyEffect, EffType::Multiplier, &Stats::hpRate, 2);
    Grant(PerkType::ModifyEffect, EffType::Modifier, &Stats::hpRate, -5);
    Effect poison;
    poison.prefabID = 1;
    poison.stats.hpRate = -10;
    EXPECT_EQ(poison.ModifyWithPerk(true)->stats.hpRate, -30);
    EXPECT_EQ(poison.ModifyWithPerk(false)->stats.hpRate, -10);
}

TEST_F(Perks, GainPerksServeBothSidesForOneMatch) {
    Perk &more = Make(PerkType::RscGain, EffType::Modifier),
         &twice = Make(PerkType::RscGainCreepDestroyed, EffType::Multiplier);
    // The fraction of 1.9 is dropped: a kill pays (10 + 1) * 2 = 22 and a cleared wave 10 + 1 =
    // 11. Both perks are granted to the opponent, yet the player's gains grow.
    more.gain = 1.9f;
    twice.gain = 2;
    PerkManager::Grant(more, false);
    PerkManager::Grant(twice, false);
    RscManager::GainRsc(10, true, GainType::CreepKilled);
    RscManager::GainRsc(10, true, GainType::WaveCleared);
    EXPECT_EQ(RscManager::GetRscAmount(true), 90 + 22 + 11);
    match.Start(MatchDriver::Duel());
    RscManager::GainRsc(10, true, GainType::CreepKilled);
    EXPECT_EQ(RscManager::GetRscAmount(true), 100);
}

TEST_F(Perks, CardLevelsAddPerksForOwnSide) {
    MatchDescription duel = MatchDriver::Duel();
    duel.opponent.deck[0].level = 3;
    duel.player.deck[1].level = 99;
    match.Start(duel);
    float expected = 0;
    // Level 3 brings the perks of the first three entries together, not just those of the last
    // one.
    for (const int level : {0, 1, 2})
        for (const int id : Tower_DB::PerksOf(Tower_DB::GetByPlayerInfoStaticID(0)->prefabID).cardLevels[level])
            expected += Perk_DB::GetPrefab(id)->effect.stats.damageMin;
    // With a sum of 0, the next check would pass even if no perk had been added.
    ASSERT_GT(expected, 0);
    EXPECT_EQ(Damage(0, false), expected);
    EXPECT_EQ(Damage(0, true), 0);
    EXPECT_EQ(RscManager::GetRscAmount(false), 90);
}

TEST_F(Perks, CardHasFourUpgradesAtRisingPrices) {
    std::vector<std::string> messages;
    // The handler holds a reference to a local vector, so it must be unsubscribed before the test
    // returns. An ASSERT in between could leave early and skip that.
    onPopupMessageE.Subscribe(this, [&](const std::string& message, bool) { messages.push_back(message); });
    EXPECT_FALSE(TowerUpgrades::Buy(false, 0));
    EXPECT_FALSE(TowerUpgrades::Buy(true, 0));
    EXPECT_EQ(messages.size(), 1u) << "only the player is told that hammers are missing";

    RscManager::SetRsc({3000}, false, false);
    // The prices are 100, 200, 400 and 700. The first already exceeds the 90 hammers that both
    // sides had above.
    for (const int left : {2900, 2700, 2300, 1600}) {
        const float before = Damage(0, false);
        EXPECT_TRUE(TowerUpgrades::Buy(false, 0));
        EXPECT_EQ(RscManager::GetRscAmount(false), left);
        EXPECT_GT(Damage(0, false), before);
    }
    // Slot 0 has all four upgrades by now, and a refused purchase must not cost anything.
    for (const int slot : {0, -1, 5}) EXPECT_FALSE(TowerUpgrades::Buy(false, slot));
    EXPECT_EQ(RscManager::GetRscAmount(false), 1600);
    EXPECT_EQ(TowerUpgrades::Level(false, Tower_DB::GetByPlayerInfoStaticID(0)->prefabID), 4);
    EXPECT_EQ(Damage(0, true), 0);

    EXPECT_TRUE(TowerUpgrades::Repeat(true, 0)) << "already paid for, so it should need no hammers";
    EXPECT_EQ(RscManager::GetRscAmount(true), 90);
    onPopupMessageE.Unsubscribe(this);
}

} // namespace
