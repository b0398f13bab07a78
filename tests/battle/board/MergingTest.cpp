/*
 * Checks which pairs of towers may merge and what comes out of it. Tests mostly build two towers,
 * call `boards.Merge` and compare the board's text, in which stars are the level plus one. An
 * ordinary merge gives a random card of the deck, so such results are written without a name,
 * while cards outside the deck keep theirs. Where chance decides more than the card, a test
 * repeats the merge and collects the outcomes. Hammers, recorded lines, ammo, cooldowns and
 * effects are compared as well.
 */
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "tests/battle/board/MatchWithoutCreeps.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;
using namespace TowerIDs;

TEST(Merging, EveryPairFollowsItsCards) {
    const struct {
        int dragged, draggedLevel, target, targetLevel; // from node 0 to node 7
        const char* result;                             // nullptr if the merge is refused
        // What the merge pays. Each Bonus of level 0 gives 22, and Forge gives 10 per star of the
        // tower it consumes, so 50 for one of level 4.
        int hammers = 0;
    } cases[] = {
        {Flame0, 2, Flame0, 2, "7:*4"},
        {Flame0, 0, Flame0, 1, nullptr},
        {Flame0, 0, Freeze1, 0, nullptr},
        {Flame0, 6, Flame0, 6, nullptr},
        {Wildcard33, 1, Sniper40, 1, "7:*3"},
        {Sniper40, 1, Wildcard33, 1, "7:*3"},
        {Wildcard33, 0, Clone15, 0, "7:*2"},
        {Clone15, 6, Sniper40, 6, "0:Sniper*7 7:Sniper*7"},
        {Sniper40, 1, Clone15, 1, "0:Sniper*2 7:Sniper*2"},
        {Clone15, 0, Sniper40, 1, nullptr},
        {Clone15, 0, Clone15, 0, "7:*2"},
        {Swap13, 2, Sniper40, 2, "0:Sniper*3 7:Swap*3"},
        {Sniper40, 2, Swap13, 2, "0:Swap*3 7:Sniper*3"},
        {Swap13, 0, Sniper40, 2, nullptr},
        {Helper18, 1, Sniper40, 1, "7:Sniper*3"},
        {Sniper40, 1, Helper18, 1, "7:Sniper*3"},
        {Helper18, 0, Swap13, 0, "7:Swap*2"},
        {Swap13, 0, Helper18, 0, "0:Helper*1 7:Swap*1"},
        {Helper18, 6, Sniper40, 6, nullptr},
        {Helper18, 0, Bonus11, 0, "7:Bonus*2", 22},
        {Bonus11, 0, Bonus11, 0, "7:*2", 44},
        {Wildcard33, 0, Bonus11, 0, "7:*2", 22},
        {Forge65, 0, Sniper40, 4, "0:Forge*1", 50},
        {Forge65, 0, Swap13, 0, "0:Forge*1", 10},
        {Forge65, 0, Forge65, 1, "0:Forge*1", 20},
        {Forge65, 0, Forge65, 0, "7:*2"},
        {Sniper40, 0, Forge65, 0, nullptr},
        {Jolt92, 1, Sniper40, 3, "7:Sniper*4"},
        {Sniper40, 1, Jolt92, 1, "0:Sniper*2"},
        {Jolt92, 1, Jolt92, 1, "7:*3"},
        {Jolt92, 0, Jolt92, 5, nullptr},
        {Jolt92, 0, Swap13, 5, "7:Swap*6"},
        {Jolt92, 0, Clone15, 5, "7:Clone*6"},
    };
    MatchWithoutCreeps boards;
    // Both sides must follow the same table, whoever owns the towers.
    for (const bool side : {true, false})
        for (const auto& each : cases) {
            boards.Clear();
            boards.Build(each.dragged, 0, each.draggedLevel, side);
            boards.Build(each.target, 7, each.targetLevel, side);
            // Taken without names, like the expected results, so that a refused merge can be
            // compared with it.
            const std::string before = boards.Towers(side, false);
            SCOPED_TRACE(boards.Towers(side));
            const int hammers = RscManager::GetRscAmount(side);

            EXPECT_EQ(boards.Merge(0, 7, side), each.result != nullptr);
            EXPECT_EQ(boards.Towers(side, false), each.result != nullptr ? each.result : before);
            EXPECT_EQ(RscManager::GetRscAmount(side) - hammers, each.hammers);
            // A merge marks its towers while it is under way, and neither a refusal nor a survivor
            // may keep that mark.
            for (const UnitTower* tower : TowerManager::GetActiveTowerList()) EXPECT_FALSE(tower->isMerging);
        }
}

TEST(Merging, IsRecorded) {
    MatchWithoutCreeps boards;
    boards.Build(Flame0, 2);
    boards.Build(Flame0, 9);
    // Drops the lines about building the pair, so that the indices below start with the merge.
    boards.recorded.clear();
    ASSERT_TRUE(boards.Merge(2, 9));

    const int card = boards.TowerOn(9).PlayerInfoStaticId;
    ASSERT_EQ(boards.recorded.size(), 4u);
    // The new tower comes first, on the target's node, and the two old ones go last. "Delete
    // tower:9" therefore means the old target and not the result.
    EXPECT_TRUE(
        boards.recorded[0].starts_with(fmt::format("Building tower:playerinfostaticid={},node=9,level=1,", card)));
    EXPECT_EQ(boards.recorded[1], fmt::format("Merge:0,2,0,9,{},9", card));
    EXPECT_EQ(boards.recorded[2], "Delete tower:9");
    EXPECT_EQ(boards.recorded[3], "Delete tower:2");
}

TEST(Merging, CanBeRefusedOrChanged) {
    MatchWithoutCreeps boards;
    UnitTower &first = boards.Build(Flame0, 0), &second = boards.Build(Flame0, 1);
    EXPECT_FALSE(TowerManager::MergeTower(first, first));
    EXPECT_FALSE(TowerManager::MergeTower(first, boards.Build(Flame0, 2, 0, false)));
    second.ApplyEffect(Effect_DB::GetPrefab("CatapultTowerStun"));
    EXPECT_EQ(Merge::Test(first, second), Merge::Verdict::Stunned);
    second.effects.CleanseStuns();

    // The target is marked as merging before this event. A listener that takes the mark away calls
    // the merge off.
    onPreprocessMergeE.Subscribe(&first, [](UnitTower&, UnitTower& target) { target.isMerging = false; });
    EXPECT_FALSE(boards.Merge(0, 1));
    onPreprocessMergeE.Unsubscribe(&first);

    // Runs before the result is built: the dragged tower stays on node 0, and level 4 gives five
    // stars instead of two.
    TowerManager::ModifyMergeResult.Subscribe(&first, [](Merge& merge) {
        merge.Keep(merge.dragged);
        merge.regularResult->level = 4;
    });
    EXPECT_TRUE(boards.Merge(0, 1));
    EXPECT_EQ(boards.Towers(true, false), "0:*1 1:*5");
}

TEST(Merging, KeepsAmmoAndCooldown) {
    MatchWithoutCreeps boards;
    UnitTower& moltov = boards.Build(Molotov50, 0);
    boards.Build(Swap13, 1);
    boards.Build(Helper18, 2);
    boards.game.PlayFrames(2);
    moltov.UpdateRemainingAmmo(2);
    moltov.cooldown = 30;

    // The Molotov first trades places with the Swap tower and then gains a star from the Helper.
    // Each step may replace the object, so it is looked up by node.
    for (const int node : {1, 2}) {
        ASSERT_TRUE(boards.Merge(node - 1, node));
        boards.game.PlayFrames(2);
        EXPECT_EQ(boards.TowerOn(node).remainingAmmo, 2);
        EXPECT_NEAR(boards.TowerOn(node).cooldown, 30, 0.2);
    }
    EXPECT_EQ(boards.Towers(), "0:Swap*1 2:Molotov*2");
}

TEST(Merging, JoltLastsAndStackersCount) {
    MatchWithoutCreeps boards;
    boards.Build(Jolt92, 0, 1);
    const UnitTower& receiver = boards.Build(Flame0, 1, 3);
    boards.Merge(0, 1);
    boards.game.Wait(30);
    // The index is the level of the Jolt tower, which is 1, and not that of the receiver, which is
    // 3.
    EXPECT_TRUE(receiver.effects.IsEffectActive(ItemConstants::JOLT_EFFECT_IDS[1]));

    for (const int partner : {Stacker37, Wildcard33, Helper18}) {
        boards.Clear();
        boards.Build(partner, 0);
        boards.Build(Stacker37, 1);
        boards.Merge(0, 1);
    }
    // The count starts at 1 and rises with each merge that involves a Stacker, also through a
    // Wildcard or a Helper. Clearing the board doesn't reset it.
    EXPECT_EQ(TowerManager::GetComboTowerMergeCount(true), 4);
    EXPECT_EQ(TowerManager::GetComboTowerMergeCount(false), 1);
    EXPECT_EQ(std::ranges::count(boards.recorded, "Increment Combo Tower"), 3);
}

TEST(Merging, MathHasFourOutcomes) {
    MatchWithoutCreeps boards;
    const auto outcomes = [&](int level) {
        std::set<std::string> seen;
        for (int i = 0; i < 40; ++i) {
            boards.Clear();
            boards.Build(Math79, 0, level);
            boards.Build(Sniper40, 1, level);
            boards.Merge(0, 1);
            seen.insert(boards.Towers());
        }
        return seen;
    };
    // Math changes the level by -2, -1, +1 or +2. From level 0 both losses remove the tower, so
    // three different boards are left.
    EXPECT_EQ(outcomes(0), (std::set<std::string>{"", "1:Sniper*2", "1:Sniper*3"}));
    // From level 5 the losses give four or five stars, and both gains end at the limit of seven.
    EXPECT_EQ(outcomes(5), (std::set<std::string>{"1:Sniper*4", "1:Sniper*5", "1:Sniper*7"}));
}

TEST(Merging, CopycatIgnoresMath) {
    MatchWithoutCreeps boards;
    for (const bool side : {true, false})
        for (const int level : {0, 1, 2})
            for (int i = 0; i < 40; ++i) {
                // Even rounds drag Math onto Copycat and odd ones the reverse, since the order
                // must not matter.
                boards.Clear();
                boards.Build(i % 2 == 0 ? Math79 : Copycat95, 0, level, side);
                boards.Build(i % 2 == 0 ? Copycat95 : Math79, 1, level, side);
                boards.Build(Sniper40, 2, 0, side);
                boards.Merge(0, 1, side);
                // The result is a Sniper, like the tower on node 2, and exactly one level higher,
                // so a pair of level 1 gives three stars. Forty rounds would reveal a random
                // level.
                ASSERT_EQ(boards.Towers(side), fmt::format("1:Sniper*{} 2:Sniper*1", level + 2));
            }
}

TEST(Merging, BuildersAddTowers) {
    constexpr int twoForOne = 7;
    MatchDescription duel = MatchDriver::Duel();
    duel.opponent.deck[0] = {.id = Present34, .skill = twoForOne};
    MatchWithoutCreeps boards(duel);
    // On a full board, node 0 is the one node that the merge frees, so the added tower has to
    // appear there.
    for (int node = 0; node < 15; ++node) boards.Build(Present34, node, 2);
    boards.Merge(0, 1);
    EXPECT_TRUE(boards.Towers(true, false).starts_with("0:*1 1:*4 2:Builder*3")) << boards.Towers();

    for (const bool side : {true, false}) {
        std::set<std::size_t> counts;
        for (int i = 0; i < 40; ++i) {
            boards.Clear();
            for (const int node : {0, 1}) boards.Build(Present34, node, 0, side);
            boards.Merge(0, 1, side);
            counts.insert(TowerManager::GetActiveTowerList(side).size());
        }
        // The player's merge adds one tower to the merged one. The skill is in the opponent's deck
        // alone, and there it sometimes adds a second.
        EXPECT_EQ(counts, (side ? std::set<std::size_t>{2} : std::set<std::size_t>{2, 3}));
    }
}

TEST(Merging, KilledTowerPaysLikeItsMerge) {
    MatchWithoutCreeps boards;
    UnitTower& tower = boards.Build(Bonus11, 0, 0);
    auto fuller = std::make_shared<Effect>();
    fuller->SetAsModifier(true);
    // The effect adds 30 hammers to what the tower itself yields, so the payment must include
    // running effects.
    fuller->stats.rscGain[0] = 30;
    fuller->duration = 10;
    tower.ApplyEffect(fuller);
    const int before = RscManager::GetRscAmount(true);
    // The damage equals the tower's hit points, so a single attack kills it. It then pays the 22
    // hammers that it would bring in a merge.
    tower.ApplyAttack(*AttackInfo::Fixed(nullptr, tower, tower.hp, false));
    EXPECT_EQ(boards.Towers(), "");
    EXPECT_EQ(RscManager::GetRscAmount(true), before + 22 + 30);
}
