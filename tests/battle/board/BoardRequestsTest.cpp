/*
 * Checks what a master does with a guest's requests to buy, build, merge and remove towers, and
 * that both devices end up with the same board. The first two tests call `BoardRequests` directly
 * in the guest's name. `GuestsMerge` lets one process play both devices: calls pile up in
 * `link.sent`, the boards are rebuilt as the other device would have them, and the calls are
 * replayed through `RemoteCalls::Receive`. The guest's towers stand on side `false` for the
 * master, but on side `true` for the guest himself.
 */
#include "game/battle/board/BoardRequests.h"

#include "game/battle/perks/RscManager.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "tests/battle/board/QuietBoards.h"
#include "tests/multiplayer/FakeLink.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

namespace {

constexpr Sender guest = FakeLink::guest;

int Prefab(int card) { return Tower_DB::GetByPlayerInfoStaticID(card)->prefabID; }

// Asks for a tower in place of one or two standing ones, which are named by their ids; 0 stands
// for no second tower.
bool AskInPlace(int card, int node, int level, int oldId, int otherId) {
    return BoardRequests::RequestConditionalBuildTower(guest, Prefab(card), node, level, true, oldId, otherId, "") !=
           nullptr;
}

/// Plays both devices in turn: what one has sent arrives in a match that is set up as the other's.
void Deliver(std::vector<FakeLink::Sent> calls, const Sender& from) {
    // `calls` is a copy, so calls that are sent in response can't disturb this loop.
    for (const auto& each : calls) EXPECT_TRUE(RemoteCalls::Receive(from, each.call, each.values));
}

} // namespace

TEST(BoardRequests, TheMasterSaysSidePriceAndNodeOfAPurchase) {
    QuietBoards boards;
    FakeLink link(true);
    const auto buy = [](int card, int node) {
        return BoardRequests::RequestBuildTower(guest, Prefab(card), node, false, true);
    };
    ASSERT_NE(buy(Flame0, 3), nullptr);
    EXPECT_EQ(buy(Flame0, 3), nullptr) << "taken";
    EXPECT_EQ(buy(Flame0, 15), nullptr);
    EXPECT_EQ(buy(Flame0, -2), nullptr);
    EXPECT_EQ(buy(Nuke54, -1), nullptr) << "in neither deck";
    // Three of the five succeed. The first tower was free and these cost 10, 20 and 30 of the 90
    // hammers, so 30 are left against a price of 40.
    for (int i = 0; i < 5; ++i) buy(Freeze1, -1);

    EXPECT_EQ(TowerManager::GetActiveTowerList(false).size(), 4u);
    EXPECT_EQ(RscManager::GetRscAmount(false), 30);
    EXPECT_EQ(TowerManager::GetTowerPrice(false), 40);
    EXPECT_EQ(boards.Towers(true), "");
}

TEST(BoardRequests, TheNamedTowersSayWhatMayBeBuilt) {
    QuietBoards boards;
    FakeLink link(true);
    const auto build = [&](int node, int level, bool side) {
        return RemoteCalls::IdOf(boards.Build(Flame0, node, level, side));
    };
    const int first = build(0, 1, false), second = build(1, 1, false), masters = build(1, 1, true);
    build(2, 0, false);

    // The partner may not be the master's tower or the same tower again, and a lone tower can't
    // gain a level.
    EXPECT_FALSE(AskInPlace(Flame0, 0, 2, first, masters));
    EXPECT_FALSE(AskInPlace(Flame0, 0, 2, first, first));
    EXPECT_FALSE(AskInPlace(Flame0, 0, 2, first, 0));
    EXPECT_FALSE(AskInPlace(Flame0, 2, 2, first, second)) << "on a third tower";
    EXPECT_FALSE(AskInPlace(Flame0, 9, 1, first, 0)) << "towers don't move in this match";
    BoardRequests::RequestRemoveTower(guest, boards.TowerOn(1, true));
    EXPECT_EQ(boards.Towers(true), "1:Flame*2");

    boards.game.Wait(1.1);
    // Both are looked up before the request, because afterwards the new tower is on node 1 too.
    UnitTower &dragged = boards.TowerOn(0, false), &target = boards.TowerOn(1, false);
    // The level 6 that is asked for doesn't count: two towers of level 1 give level 2, which is
    // three stars.
    EXPECT_TRUE(AskInPlace(Freeze1, 1, 6, first, second));
    for (UnitTower* tower : {&target, &dragged}) BoardRequests::RequestRemoveTower(guest, *tower);
    EXPECT_EQ(boards.Towers(false), "1:Freeze*3 2:Flame*1");
}

class GuestsMerge : public testing::Test {
protected:
    /// The guest is told of two towers of his, and merges them.
    void SetUp() override {
        for (const int node : {0, 1}) boards.Build(Flame0, node, 0, false);
        built = std::exchange(link.sent, {});
        BecomeGuest();
        ASSERT_TRUE(boards.Merge(0, 1));
        EXPECT_EQ(boards.Towers(), "0:Flame*1 1:Flame*1") << "nothing changes before the master answers";
        EXPECT_FALSE(boards.Merge(0, 1));
        asked = std::exchange(link.sent, {});
    }
    /// With both towers standing, under the ids that they first had.
    void SetBoards(bool isMaster) {
        // Clearing is done in the master's role and the build calls are received in the guest's.
        // The wanted role is set last, and `sent` is emptied so that it holds just what the test
        // causes from then on.
        link.isMaster = true;
        boards.Clear();
        link.isMaster = false;
        Deliver(built, {.isLocal = isMaster, .isMaster = true});
        link.isMaster = isMaster;
        link.sent.clear();
    }
    void BecomeGuest() { SetBoards(false); }
    void BecomeMaster() { SetBoards(true); }
    void AnswerReachesGuest() {
        // Copied first, because `BecomeGuest` empties `link.sent`. The merge is then repeated,
        // since the rebuilt towers aren't waiting for an answer yet.
        const auto answer = link.sent;
        BecomeGuest();
        boards.Merge(0, 1);
        Deliver(answer, FakeLink::master);
    }

    QuietBoards boards;
    FakeLink link{true};
    std::vector<FakeLink::Sent> built, asked;
};

TEST_F(GuestsMerge, ComesBackAsTheMastersTower) {
    BecomeMaster();
    Deliver(asked, guest);
    EXPECT_EQ(boards.Towers(false, false), "1:*2");
    const std::string onMaster = boards.Towers(false);

    AnswerReachesGuest();
    EXPECT_EQ(boards.Towers(), onMaster);
    // One of fifteen nodes is taken, so the dragged tower's node was freed as well.
    EXPECT_EQ(TowerManager::GetPlatform(true)->CountFreeNodes(), 14);
}

TEST_F(GuestsMerge, WithATowerThatDiedMeanwhileCostsNoOther) {
    BecomeMaster();
    boards.TowerOn(1, false).Destroyed(true);
    // The results are ignored, because a request that names a dead tower may be turned down.
    for (const auto& each : asked) RemoteCalls::Receive(guest, each.call, each.values);
    EXPECT_EQ(boards.Towers(false), "0:Flame*1");

    AnswerReachesGuest();
    EXPECT_EQ(boards.Towers(), "0:Flame*1");
    EXPECT_FALSE(boards.TowerOn(0).guestDeleted || boards.TowerOn(0).isMerging);
    EXPECT_EQ(TowerManager::GetPlatform(true)->CountFreeNodes(), 14);
}
