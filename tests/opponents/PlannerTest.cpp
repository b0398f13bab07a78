#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/opponents/planner/AiActionMerge.h"
#include "game/opponents/planner/Bargains.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

constexpr int air = 3, machine = 12, swap = 13, evens = 25, stacker = 37;

class Planner : public testing::Test {
protected:
    MatchDriver match;
    BotView view;

    void SetBoard() {
        MatchDescription duel = MatchDriver::Duel();
        duel.opponent.deck = MatchDriver::Deck({air, machine, swap, evens, stacker});
        match.Start(duel);
        for (const UnitTower* card : view.Deck()) view.layoutGoals[card->prefabID] = 3;
    }
    UnitTower& Put(int card, int node) {
        return *TowerManager::BuildNewTower(*Tower_DB::GetByPlayerInfoStaticID(card), false, node, false);
    }
};

} // namespace

TEST_F(Planner, BuysMergesUpgradesAndPays) {
    MatchDescription duel = MatchDriver::Duel();
    duel.player.driver = duel.opponent.driver = "GoapManager";
    duel.startingHammers = 4000;
    match.Start(duel);
    match.game.Wait(75);

    for (const bool side : {true, false}) {
        const int bought = TowerManager::GetSide(side).spawnCounter;
        int paid = TowerManager::pricePerPurchase * bought * (bought - 1) / 2, upgrades = 0;
        for (int slot = 0; slot < 5; ++slot)
            for (int level = 0; level < TowerUpgrades::LevelOfSlot(side, slot); ++level, ++upgrades)
                paid += TowerUpgrades::UpgradeCost[level];
        EXPECT_GT(bought, 15) << "it must have merged to make room";
        EXPECT_GE(upgrades, 2);
        EXPECT_EQ(RscManager::GetRscAmount(side), RscManager::GetTotalRscGained(side) - paid);
    }
}

TEST_F(Planner, MergesSurplusAndKeepsEvenPair) {
    SetBoard();
    UnitTower &first = Put(air, 0), &second = Put(air, 2);
    const AiActionMerge few(view, first, second);
    EXPECT_FLOAT_EQ(few.cost, 3.5f);
    EXPECT_NEAR(few.value, (0.5f * (0.8123f + 0.1f) + 0.5f * 0.15f) * 1.1f, 0.001);

    Put(air, 4), Put(air, 6);
    const float surplus = AiActionMerge(view, first, second).value;
    EXPECT_GT(surplus, 40 * few.value);

    Put(evens, 10), Put(evens, 12);
    EXPECT_FLOAT_EQ(AiActionMerge(view, first, second).value, surplus * 0.01f);
}

TEST_F(Planner, SwapsMachineIntoLongerChain) {
    SetBoard();
    Put(machine, 0), Put(machine, 1), Put(machine, 3), Put(machine, 13);
    UnitTower &lone = Put(machine, 14), &swapper = Put(swap, 2);
    EXPECT_FLOAT_EQ(AiActionMerge(view, swapper, lone).value, 4000) << "from a chain of two to one of four";
    EXPECT_EQ(AiActionMerge(view, lone, swapper).GetScore(), -1) << "only the Swap can do that";
}

TEST_F(Planner, UpgradesCardWithMoreStars) {
    SetBoard();
    EXPECT_FLOAT_EQ(AiActionUpgrade(view, 0).value, 0.5f * 4.6f);
    Put(air, 0), Put(air, 1), Put(stacker, 2);
    EXPECT_GT(AiActionUpgrade(view, 0).value, AiActionUpgrade(view, 4).value);
}

TEST_F(Planner, UpgradesUsefulCardOnceTowersAreExpensive) {
    SetBoard();
    for (int node = 0; node < 6; ++node) Put(node % 2 == 0 ? air : evens, node);
    const auto deal = [](int card, float damage) { GameControl::AddUnitTowerDamage(card, damage, false); };
    Bargains bargains;
    deal(evens, 9000), deal(air, 100);
    bargains.Watch(view, 0);
    TowerManager::GetSide(false).spawnCounter = 6;
    EXPECT_FALSE(bargains.Best(view)) << "a seventh tower should be worth more";

    TowerManager::GetSide(false).spawnCounter = 30;
    EXPECT_EQ(bargains.Best(view).value().towerIndex, 3);
    deal(air, 3000);
    bargains.Watch(view, 60);
    EXPECT_EQ(bargains.Best(view).value().towerIndex, 0) << "damage from a minute ago should count little";
}
