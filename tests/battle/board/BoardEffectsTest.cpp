/*
 * Checks what merging special towers does to both boards, and how single towers are replaced on
 * their nodes. `MergeBefore` builds the same crowded boards each time, merges two towers and waits
 * briefly for the effect, after which the tests count affected towers, stars or hammers. Levels
 * count from 0 and stars from 1, so a tower of level 2 has three stars.
 */
#include "game/battle/board/TowerChanges.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "tests/battle/board/MatchWithoutCreeps.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;
using namespace TowerIDs;

static MatchDescription Coop() {
    MatchDescription coop = MatchDriver::Duel();
    coop.type = MatchType::Coop;
    return coop;
}

/// Merges two towers of one side while snipers fill the other board and half of this one.
static void MergeBefore(MatchWithoutCreeps& boards, int dragged, int target, int level, bool side = true) {
    boards.Clear();
    // The other side gets 15 snipers on nodes 0 to 14. This side gets seven, on nodes 8 to 14, and
    // the merging pair on nodes 0 and 1.
    for (int node = 0; node < 15; ++node) boards.Build(Sniper40, node, 2, !side);
    for (int node = 8; node < 15; ++node) boards.Build(Sniper40, node, 2, side);
    boards.Build(dragged, 0, level, side);
    boards.Build(target, 1, level, side);
    ASSERT_TRUE(boards.Merge(0, 1, side));
    // Gives the effect time to reach its targets before the caller counts them.
    boards.game.Wait(0.4);
}

static int CountWith(int effectID, bool side) { return TowerManager::CountTowersWithEffect(side, {&effectID, 1}); }

TEST(BoardEffects, HitMoreTowersAtHigherLevels) {
    const int stun = Effect_DB::GetPrefab("CatapultTowerStun")->prefabID;
    // The numbers grow with the stars of the merged towers: level 2 stuns three, and level 4 of
    // `Witch90` reaches 2 * 5 = 10. A wildcard works as either partner, but dragging the catapult
    // onto `Helper18` stuns nothing. The bubble stays on its own side and remains a single one at
    // level 3.
    const struct {
        int dragged, target, level, effect, onOtherSide, onOwnSide;
    } cases[] = {
        {Catapult59, Catapult59, 2, stun, 3, 0}, {Wildcard33, Catapult59, 0, stun, 1, 0},
        {Catapult59, Wildcard33, 0, stun, 1, 0}, {Catapult59, Helper18, 0, stun, 0, 0},
        {Exhaust86, Exhaust86, 0, 148, 2, 0},    {Witch90, Witch90, 4, 151, 10, 0},
        {Bubble89, Bubble89, 3, 152, 0, 1},
    };
    MatchWithoutCreeps boards;
    for (const bool side : {true, false})
        for (const auto& each : cases) {
            MergeBefore(boards, each.dragged, each.target, each.level, side);
            EXPECT_EQ(CountWith(each.effect, !side), each.onOtherSide) << each.dragged << " on " << each.target;
            EXPECT_EQ(CountWith(each.effect, side), each.onOwnSide) << each.dragged << " on " << each.target;
        }
}

TEST(BoardEffects, SkipTowersAlreadyAffected) {
    MatchWithoutCreeps boards;
    MergeBefore(boards, Exhaust86, Exhaust86, 3);
    for (const int node : {2, 3}) boards.Build(Exhaust86, node, 2);
    boards.Merge(2, 3);
    boards.game.Wait(0.1);
    // The first merge has four stars and affects 2 * 4 = 8 towers, the second has three and
    // affects 2 * 3 = 6. The sum of 14 out of 15 is reached only if the second skips those already
    // affected.
    EXPECT_EQ(CountWith(148, false), 14);
}

TEST(BoardEffects, TransformHitsOneOrTwoTowersPerStar) {
    MatchWithoutCreeps boards;
    std::set<int> changed;
    for (int i = 0; i < 16; ++i) {
        MergeBefore(boards, Transform60, Transform60, 1);
        int snipers = 0;
        for (const UnitTower* tower : TowerManager::GetActiveTowerList(false)) {
            EXPECT_EQ(tower->level, 2);
            snipers += tower->PlayerInfoStaticId == Sniper40;
        }
        // Whatever is no longer a sniper was transformed. With two stars, one or two towers per
        // star make 2 to 4, and the 16 rounds have to show all three numbers.
        changed.insert(15 - snipers);
    }
    EXPECT_EQ(changed, (std::set{2, 3, 4}));
}

TEST(BoardEffects, WolfBitesOneStarAndPaysBots) {
    MatchWithoutCreeps boards;
    onNewWaveE(8);
    MergeBefore(boards, Wolf55, Wolf55, 0);
    // Fifteen snipers with three stars each make 45, and the bite takes one away.
    EXPECT_EQ(TowerManager::GetTowerStarCount(boards.TowerOn(0, false).prefabID, false), 15 * 3 - 1);
    EXPECT_EQ(std::ranges::count(boards.recorded, "Wolf Effect:1"), 1);
    boards.game.Wait(6);
    // The bitten bot ends with 70 more than the 90 that the player has after the same bite below,
    // so only bots are paid.
    EXPECT_EQ(RscManager::GetRscAmount(false), 90 + 70);

    MergeBefore(boards, Wolf55, Wildcard33, 0, false);
    boards.game.Wait(6);
    EXPECT_EQ(TowerManager::GetTowerStarCount(boards.TowerOn(0).prefabID, true), 15 * 3 - 1);
    EXPECT_EQ(RscManager::GetRscAmount(true), 90);
}

TEST(BoardEffects, HelpPartnerInCoop) {
    MatchWithoutCreeps boards(Coop());
    MergeBefore(boards, Wolf55, Wolf55, 0);
    // In coop the same merge adds a star to the partner's towers, 46 in place of 44. The other
    // merges below use different effects too, and the catapult stuns nobody.
    EXPECT_EQ(TowerManager::GetTowerStarCount(boards.TowerOn(0, false).prefabID, false), 15 * 3 + 1);
    MergeBefore(boards, Exhaust86, Exhaust86, 0);
    EXPECT_EQ(CountWith(147, false), 2);
    MergeBefore(boards, Witch90, Witch90, 0);
    EXPECT_EQ(CountWith(150, false), 2);
    MergeBefore(boards, Catapult59, Catapult59, 0);
    for (const UnitTower* tower : TowerManager::GetActiveTowerList()) EXPECT_FALSE(tower->IsStunned());

    // Each pair holds the bubbles on the own and on the partner's board. Repeating the merge has
    // to show both outcomes and no other, such as two bubbles at once.
    std::set<std::pair<int, int>> bubbles;
    for (int i = 0; i < 12; ++i) {
        MergeBefore(boards, Bubble89, Bubble89, 0);
        bubbles.emplace(CountWith(152, true), CountWith(152, false));
    }
    EXPECT_EQ(bubbles, (decltype(bubbles){{0, 1}, {1, 0}})) << "one bubble, on either board";
}

TEST(TowerChanges, ReplaceTowerOnItsNode) {
    // A result reads as node, name and stars, so "4:Sniper*2" is a two-star sniper on node 4. Some
    // results carry no name and check only node and stars. A one-star tower disappears when
    // demoted, and seven stars can't be promoted further.
    const struct {
        void (*change)(UnitTower&);
        int card, level;
        const char* result;
        int hammers = 0;
    } cases[] = {
        {TowerChanges::Demote, Sniper40, 2, "4:Sniper*2"},  {TowerChanges::Demote, Bonus11, 0, "", 22},
        {TowerChanges::Promote, Sniper40, 2, "4:Sniper*4"}, {TowerChanges::Promote, Sniper40, 6, "4:Sniper*7"},
        {TowerChanges::Grow, Sprout17, 1, "4:*3"},          {TowerChanges::Transform, Bonus11, 0, "4:*1", 22},
    };
    MatchWithoutCreeps boards;
    for (const auto& each : cases) {
        boards.Clear();
        // Taken anew for each case, because clearing the boards doesn't have to reset the hammers.
        // Only the difference counts.
        const int hammers = RscManager::GetRscAmount(true);
        each.change(boards.Build(each.card, 4, each.level));
        EXPECT_EQ(boards.Towers(true, false), each.result);
        EXPECT_EQ(RscManager::GetRscAmount(true) - hammers, each.hammers);
    }
}

TEST(TowerChanges, RandomSproutsReachEveryLevel) {
    MatchWithoutCreeps boards;
    const auto outcomes = [&](int card, int level) {
        std::set<std::string> seen;
        // The outcome is random, so 80 tries collect what can happen, and the set keeps each
        // outcome once.
        for (int i = 0; i < 80; ++i) {
            boards.Clear();
            TowerChanges::RandomSprout(boards.Build(card, 0, level));
            seen.insert(boards.Towers(true, false));
        }
        return seen;
    };
    EXPECT_EQ(outcomes(RandomSprout62, 3).size(), 7u);
    // A sapling goes one star up or down. With one star, down means that it disappears, and with
    // seven, up leaves it at seven.
    EXPECT_EQ(outcomes(Sapling81, 0), (std::set<std::string>{"", "0:*2"}));
    EXPECT_EQ(outcomes(Sapling81, 6), (std::set<std::string>{"0:*6", "0:*7"}));
}
