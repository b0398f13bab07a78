#include "game/battle/board/TowerManager.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/opponents/heuristic/AiActionDispatcher.h"
#include "game/opponents/heuristic/HeuristicAIManager.h"
#include "game/opponents/heuristic/TowerHelpers.h"
#include "tests/support/MatchDriver.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

namespace {

class HeuristicBot : public testing::Test {
protected:
    MatchDriver match;

    static UnitTower& Own(TowerID card, int node, int level = 0) {
        return MatchDriver::Build(card, node, level, false);
    }
    static ObservationState Observe() {
        ObservationState seen(false);
        seen.UpdateObservation();
        return seen;
    }
};

} // namespace

TEST_F(HeuristicBot, MovesEveryTwoSecondsAndPays) {
    MatchDescription duel = MatchDriver::Duel();
    duel.player.driver = duel.opponent.driver = "HeuristicAIManager";
    duel.startingHammers = 4000;
    match.Start(duel);
    match.game.Wait(7);
    EXPECT_EQ(TowerManager::GetSide(false).spawnCounter, 3);
    match.game.Wait(63);

    for (const bool side : {true, false}) {
        const int bought = TowerManager::GetSide(side).spawnCounter;
        int paid = TowerManager::pricePerPurchase * bought * (bought - 1) / 2;
        for (int slot = 0; slot < 5; ++slot)
            for (int level = 0; level < TowerUpgrades::LevelOfSlot(side, slot); ++level)
                paid += TowerUpgrades::UpgradeCost[level];
        EXPECT_GT(paid, 2000);
        EXPECT_TRUE(std::ranges::any_of(TowerManager::GetActiveTowerList(side), &UnitTower::level))
            << "the bot should merge";
        EXPECT_EQ(RscManager::GetRscAmount(side), RscManager::GetTotalRscGained(side) - paid);
    }
}

TEST_F(HeuristicBot, PanicsBeforeStrongerOpponent) {
    match.Start(MatchDriver::Duel());
    UnitTower &low = Own(Poison2, 0, 1), &high = Own(Poison2, 1, 3);
    for (int node = 0; node < 15; ++node) MatchDriver::Build(Evens25, node, 6);
    match.game.PlayFrames(2);

    const ObservationState seen = Observe();
    EXPECT_EQ(EstimateSingleTowerDps(seen, low), 0);
    EXPECT_FLOAT_EQ(EstimateSingleTowerDps(seen, high), 225 / high.GetCooldown());
    const UnitTower& evens = MatchDriver::TowerOn(0);
    EXPECT_FLOAT_EQ(EstimateSingleTowerDps(seen, evens, {.towerCount = 2}),
                    9 * EstimateSingleTowerDps(seen, evens, {.towerCount = 3}));

    for (int node = 0; node < 15; ++node) TowerManager::RemoveTowerImmediate(MatchDriver::TowerOn(node));
    for (int node = 0; node < 15; ++node) MatchDriver::Build(Volcano28, node, 6);
    EXPECT_FLOAT_EQ(Observe().PanicScore, (0 + 1 + 1.5f + 0) / 4) << "no creeps, two towers, a far stronger opponent";
}

TEST_F(HeuristicBot, MergesStrongestTowersOnlyInPanic) {
    match.Start(MatchDriver::Duel());
    const TowerPair pair{Own(Volcano28, 0, 5), Own(Volcano28, 1, 5)};
    for (UnitTower* tower : {&pair.t1, &pair.t2}) tower->statsList[5].damageMax = 1e6f;
    ObservationState seen = Observe();
    ASSERT_LT(AiActionDispatcher::HeuristicMerge(seen, pair), ObservationState::MIN_THRESH - 1);

    seen.PanicScore = 0.5f;
    const std::size_t calm = HeuristicAIManager::ListAvailableActions(seen).size();
    seen.PanicScore = 0.7f;
    EXPECT_EQ(HeuristicAIManager::ListAvailableActions(seen).size(), calm + 2);
}

TEST_F(HeuristicBot, KnowsMergeEffects) {
    match.Start(MatchDriver::Duel());
    const struct {
        TowerID target, dragged;
        float panic, value;
    } cases[] = {
        {Nuke54, Nuke54, 0.5f, -10000},      {Nuke54, Nuke54, 0.8f, 9999},    {Nuke54, Wildcard33, 0.8f, 10000},
        {Bonus11, Clone15, 0, 9997},         {Air3, Clone15, 0, -10000},      {Stacker37, Helper18, 0, 10000},
        {Wolf55, Wolf55, 0, 10000},          {Present34, Present34, 0, 9999}, {Wildcard33, Swap13, 0, -10000},
        {Wildcard33, Wildcard33, 1, -10000},
    };
    for (const auto& each : cases) {
        const TowerPair pair{Own(each.target, 0), Own(each.dragged, 1)};
        ObservationState seen = Observe();
        seen.PanicScore = each.panic;
        EXPECT_EQ(AiActionDispatcher::HeuristicMerge(seen, pair), each.value) << each.dragged << " on " << each.target;
        TowerManager::RemoveTowerImmediate(pair.t1);
        TowerManager::RemoveTowerImmediate(pair.t2);
    }
}
