/*
 * Checks how towers get onto a board and change there: bought, built from a contract, placed in
 * the scene, upgraded or sold. It also covers the board's geometry, the queries that bots use and
 * the JSON form of `TowerArgs`. Tests run in a match without waves, so hammers change just through
 * what a test does, starting from 90 on each side. Stats are read after a few frames have been
 * played, because changes to them are not immediate.
 */
#include "game/battle/board/BoardQueries.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "tests/battle/board/MatchWithoutCreeps.h"

#include <gtest/gtest.h>
#include <set>

using namespace TDCore;
using namespace TowerIDs;
using Purchase = TowerManager::Purchase;

TEST(Building, StartingHammersBuyFourTowers) {
    MatchWithoutCreeps boards;
    for (const bool side : {true, false}) {
        // The first tower is free and the next ones cost 10, 20 and 30, so 90 hammers shrink to
        // 90, 80, 60 and 30. The fifth would cost 40.
        for (const int left : {90, 80, 60, 30}) {
            EXPECT_EQ(TowerManager::BuyTower(side), Purchase::Bought);
            EXPECT_EQ(RscManager::GetRscAmount(side), left);
        }
        EXPECT_EQ(TowerManager::BuyTower(side), Purchase::Unaffordable);
        EXPECT_EQ(TowerManager::GetTowerPrice(side), 40);
        EXPECT_EQ(TowerManager::GetPlatform(side)->GetTowers().size(), 4u);
    }
    EXPECT_EQ(boards.recorded.size(), 4u) << "only the player's side is recorded";
}

TEST(Building, PurchasesFillBoardFromDeck) {
    MatchWithoutCreeps boards;
    // Fifteen towers cost 0 + 10 + ... + 140 = 1050 hammers, so the board is full long before the
    // money is gone.
    RscManager::GainRsc(5000, true);
    std::set<int> cards;
    // The newest tower is at the back of the list, which is how the card that was drawn becomes
    // known.
    while (TowerManager::BuyTower(true) == Purchase::Bought)
        cards.insert(TowerManager::GetActiveTowerList(true).back()->PlayerInfoStaticId);

    EXPECT_EQ(TowerManager::BuyTower(true), Purchase::BoardFull);
    EXPECT_EQ(TowerManager::GetTowerPrice(true), 150);
    EXPECT_GT(cards.size(), 2u);
    for (const int card : cards) EXPECT_TRUE(TowerManager::DeckHas(true, card));
    // Rows have five nodes and are one unit apart. Node 7 is in column 2 of row 1, so its position
    // is (0, 0, -2.5).
    for (int node = 0; node < 15; ++node)
        EXPECT_EQ(boards.TowerOn(node).GetPos(), glm::vec3(node % 5 - 2, 0, node / 5 - 3.5f)) << node;
}

TEST(Building, CapsLevelAndRefusesOccupiedNodes) {
    MatchWithoutCreeps boards;
    // The listener runs before the tower is built and may change the contract. Both the board and
    // the recording must show the card it chose, not the one first asked for.
    TowerManager::OnPreProcessBuildTower.Subscribe(TowerManager::Instance().Get(), [](TowerContract& contract) {
        contract.prefab = Tower_DB::GetByPlayerInfoStaticID(Freeze1);
    });
    const TowerContract contract{.prefab = Tower_DB::GetByPlayerInfoStaticID(Flame0),
                                 .isPlayer = true,
                                 .nodeId = 3,
                                 .level = 9,
                                 .cooldown = 0.5f};
    EXPECT_NE(TowerManager::BuildTower(contract), nullptr);
    // The node is taken now. The refusal leaves no trace in the recording, which has just one
    // line.
    EXPECT_EQ(TowerManager::BuildTower(contract), nullptr);

    EXPECT_EQ(boards.Towers(), "3:Freeze*7");
    EXPECT_EQ(boards.recorded,
              std::vector<std::string>{"Building tower:playerinfostaticid=1,node=3,level=6,useRsc=False,"
                                       "showMergeEffect=True,isUseAmo=False,remainingAmmo=0,cooldown=0.5"});
}

TEST(Building, UpgradesReachExistingTowers) {
    MatchWithoutCreeps boards;
    const UnitTower &mine = boards.Build(Flame0, 0), &other = boards.Build(Freeze1, 1),
                    &theirs = boards.Build(Flame0, 0, 0, false);
    boards.game.PlayFrames(2);
    const float flame = mine.GetDamageMin(), freeze = other.GetDamageMin();

    RscManager::GainRsc(100, true);
    ASSERT_TRUE(TowerUpgrades::Buy(true, 0));
    boards.game.PlayFrames();
    // The upgrade raises the buyer's Flame tower alone: another card of his and the opponent's
    // Flame tower keep their damage.
    EXPECT_GT(mine.GetDamageMin(), flame);
    EXPECT_EQ(other.GetDamageMin(), freeze);
    EXPECT_EQ(theirs.GetDamageMin(), flame);
}

TEST(Building, SalePaysOwnerOnce) {
    MatchWithoutCreeps boards;
    UnitTower& tower = boards.Build(Flame0, 0, 0, false);
    tower.statsList[0].sellValue = {7, 0};
    tower.construction.Sell();
    boards.game.Wait(0.5);
    // A sale takes a second. The second call comes halfway and must neither restart it, which the
    // status would show, nor pay again.
    tower.construction.Sell();
    EXPECT_NEAR(tower.construction.GetConstructionStatus(), 0.5, 0.05);
    boards.game.Wait(0.6);
    EXPECT_EQ(boards.Towers(false), "");
    // 90 + 7, paid to the tower's side and not to the player.
    EXPECT_EQ(RscManager::GetRscAmount(false), 97);
    EXPECT_EQ(RscManager::GetRscAmount(true), 90);
}

TEST(Building, PaidUpgradeAddsStarOrReplacesTower) {
    MatchWithoutCreeps boards;
    const UnitTower& merged = boards.Build(Flame0, 0, 6);
    UnitTower& tower = boards.Build(Flame0, 1, 5);
    // The price is read from the level that the tower will reach: it has level 5, so entry 6
    // counts.
    tower.statsList[6].cost = {60, 0};
    tower.construction.upgradeTowerList = {Tower_DB::GetByPlayerInfoStaticID(Sniper40)->prefabID};
    boards.game.PlayFrames(2);

    // 90 - 40 leaves 50 hammers, too few for the price of 60. Another 10 make it exactly enough.
    RscManager::SpendRsc(40, true);
    EXPECT_FALSE(tower.construction.Upgrade(0));
    RscManager::GainRsc(10, true);
    EXPECT_TRUE(tower.construction.Upgrade(0));
    EXPECT_FALSE(tower.construction.Upgrade(0)) << "the first upgrade isn't finished yet";
    boards.game.PlayFrames(2);
    EXPECT_EQ(RscManager::GetRscAmount(true), 0);
    EXPECT_EQ(tower.GetDamageMin(), merged.GetDamageMin());
    EXPECT_EQ(tower.GetCooldown(), merged.GetCooldown());

    // At the highest level the index picks a replacement from `upgradeTowerList`. The list has one
    // entry, so 1 is refused, while 0 works although no hammers are left.
    EXPECT_FALSE(tower.construction.Upgrade(1));
    EXPECT_TRUE(tower.construction.Upgrade(0));
    EXPECT_EQ(boards.Towers(), "0:Flame*7 1:Sniper*1");
}

TEST(Building, SceneTowerTakesNearestNode) {
    MatchWithoutCreeps boards;
    const auto place = [](const glm::vec3& position) -> UnitTower& {
        // Created inactive, so that the tower is already at its position when it wakes up and
        // looks for a node.
        engine::SceneObject* object = engine::InstantiateInactive(*Tower_DB::GetByPlayerInfoStaticID(Hive24)->object);
        object->transform.SetPosition(position);
        object->SetActive(true);
        return *object->GetComponent<UnitTower>();
    };
    const UnitTower& near = place(TowerManager::GetNodePosition(true, 7) + glm::vec3(0.3f, 0, 0));
    const UnitTower& far = place({20, 0, 0});
    boards.game.PlayFrames(3);

    EXPECT_EQ(boards.Towers(), "7:Hive*1");
    EXPECT_EQ(near.GetPos(), TowerManager::GetNodePosition(true, 7));
    EXPECT_EQ(near.scripts.sign.count, 1);
    // Too far from the board, the tower gets a platform of its own with a single node right where
    // it stands. `Towers` still lists one tower, as it covers the player's platform.
    EXPECT_EQ(far.buildPlatform->GetTower(0), &far);
    EXPECT_EQ(far.buildPlatform->GetNode(0)->pos, far.GetPos());
    EXPECT_EQ(TowerManager::GetActiveTowerList().size(), 2u);
}

TEST(Building, NeighboursEndAtBoardEdges) {
    MatchWithoutCreeps boards;
    BuildPlatform& platform = *TowerManager::GetPlatform(true);
    const auto adjacent = [&](int id) {
        std::vector<int> ids;
        for (const NodeTD* node : platform.GetAdjacentNodes(id)) ids.push_back(node->ID);
        return ids;
    };
    // Neighbours come in the order id + 5, id - 5, id + 1, id - 1, without those beyond an edge.
    EXPECT_EQ(adjacent(0), (std::vector{5, 1}));
    EXPECT_EQ(adjacent(7), (std::vector{12, 2, 8, 6}));
    EXPECT_EQ(adjacent(14), (std::vector{9, 13}));

    // Nodes 3, 5 and 12 stay empty. The first two rows get Flame towers and the last one Freeze
    // towers.
    for (int node = 0; node < 15; ++node)
        if (node != 3 && node != 5 && node != 12) boards.Build(node < 10 ? Flame0 : Freeze1, node);
    // Node 4 has a tower, but it is at the far end of the row before, so it is no neighbour of
    // node 5.
    EXPECT_EQ(platform.GetNeighbourTower(5, BuildPlatform::NodeDirection::Left), nullptr);
    EXPECT_EQ(platform.GetTowersInRow(7).size(), 4u);
    // Column 1 has nodes 1, 6 and 11. The last one has another card and is filtered out.
    EXPECT_EQ(platform.GetTowersInColumn(1, boards.TowerOn(1).prefabID).size(), 2u);

    EXPECT_EQ(platform.CountFreeNodes(), 3);
}

TEST(Building, CoopGuestUsesFarBoard) {
    MatchDescription coop = MatchDriver::Duel();
    coop.type = MatchType::Coop;
    coop.isHost = false;
    MatchWithoutCreeps boards(coop);
    EXPECT_EQ(boards.Build(Flame0, 0).GetPos(), glm::vec3(-2, 0, 1.5f));
    // In coop the rows are swapped and the columns stay: node 3 in the first row becomes 13 in the
    // last, while the middle row maps to itself.
    EXPECT_EQ(TowerManager::NodeTranslator(3), 13);
    EXPECT_EQ(TowerManager::NodeTranslator(6), 6);
}

TEST(Building, FindsMergesAndUpgradesForBots) {
    MatchWithoutCreeps boards;
    boards.Build(Freeze1, 0, 2, false);
    boards.Build(Flame0, 1, 1, false);
    boards.Build(Flame0, 2, 1, false);
    boards.Build(Jolt92, 3, 0, false);
    EXPECT_EQ(BoardQueries::MergeOptionsAvailable(false).size(), 2u);
    // The Freeze tower on node 0 has the highest level, yet it is passed over.
    EXPECT_EQ(BoardQueries::GetBestUpgradableTower(false)->nodeID, 1);
    EXPECT_EQ(BoardQueries::GetBestUpgradableTower(true), nullptr);
    // In a duel the columns are mirrored as well, so that node 3 becomes 14 - 3 = 11.
    EXPECT_EQ(TowerManager::NodeTranslator(3), 11);
}

TEST(TowerArgs, SurviveJsonAndIgnoreInvalidValues) {
    TowerArgs args;
    // JSON has no number for infinity, and 2.0 could come back as a whole number. Both must still
    // be read as floats.
    args.Set("endless", std::numeric_limits<float>::infinity());
    args.Set("whole", 2.0f);
    args.Set("count", 3);
    const TowerArgs read = TowerArgs::FromJson(args.ToJson());
    float endless = 0, whole = 0, notAFloat = -1;
    read.Get("endless", endless);
    read.Get("whole", whole);
    read.Get("count", notAFloat);
    EXPECT_TRUE(std::isinf(endless));
    EXPECT_EQ(whole, 2);
    // A value of another type leaves the caller's variable untouched.
    EXPECT_EQ(notAFloat, -1);
    for (const char* text : {"null", "[1]", "{\"a\":", "{\"a\":\"text\",\"b\":{}}"})
        EXPECT_TRUE(TowerArgs::FromJson(text).IsEmpty()) << text;
}
