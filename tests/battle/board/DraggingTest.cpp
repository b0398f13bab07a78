/*
 * Drives `TowerDrag` with pointer events and checks what the player sees and what the board
 * becomes. A press and a move lift a tower: its own picture is hidden and a preview follows the
 * pointer. The release merges, refills, moves or sends the tower back with a message. The preview
 * is a `UnitTower` in the scene that `TowerManager` doesn't list, and it must leave no trace in
 * the match.
 */
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/core/texts/LocText.h"
#include "game/opponents/CassetteController.h"
#include "tests/battle/board/MatchWithoutCreeps.h"

#include <gtest/gtest.h>

using namespace TDCore;
using namespace TowerIDs;

static bool IsGrey(const UnitTower& tower) {
    return tower.renderObj->GetComponentInChildren<engine::SpriteRenderer>(true)->greyscale;
}

// Previews are the towers in the scene beyond those that are listed. The subtraction is unsigned,
// so each listed tower has to be in the scene.
static std::size_t CountPreviews() {
    return engine::SceneManager::FindAll<UnitTower>().size() - TowerManager::GetActiveTowerList().size();
}

TEST(Dragging, GreysOutOthersAndMerges) {
    MatchWithoutCreeps boards;
    const UnitTower &lifted = boards.Build(Flame0, 0), &twin = boards.Build(Flame0, 8),
                    &other = boards.Build(Freeze1, 2);
    boards.game.PlayFrames(2);
    // These are copies of the generators. If they still agree with the originals during the drag,
    // making the preview has drawn no random numbers that the match would then miss.
    engine::Random chance = MatchRandom::Get(), combat = CassetteController::GetRandom(true, false);

    boards.game.Press(boards.PositionOfNode(0));
    boards.game.Move(boards.PositionOfNode(6));
    // Node 6 is empty, so this shows the preview following the pointer and not a tower that stands
    // there.
    EXPECT_LT(glm::distance(TowerDrag::GetDragNDropTower()->GetPos(), TowerManager::GetNodePosition(true, 6)), 0.02f);
    EXPECT_FALSE(lifted.renderObj->IsActive());
    EXPECT_TRUE(IsGrey(other));
    EXPECT_FALSE(IsGrey(twin));
    EXPECT_EQ(TowerManager::GetActiveTowerList().size(), 3u);
    EXPECT_EQ(chance.NextBits(), MatchRandom::Get().NextBits());
    EXPECT_EQ(combat.NextBits(), CassetteController::GetRandom(true, false).NextBits());

    boards.game.Release(boards.PositionOfNode(8));
    // The merged tower's card is drawn from the deck, so the list leaves out names.
    EXPECT_EQ(boards.Towers(true, false), "2:*1 8:*2");
    EXPECT_FALSE(IsGrey(other));
    EXPECT_TRUE(boards.messages.empty());
    boards.game.Wait(0.5);
    EXPECT_EQ(CountPreviews(), 0u);
}

TEST(Dragging, QuickDragFindsRightTowers) {
    MatchWithoutCreeps boards;
    for (const int node : {0, 1, 8}) boards.Build(Flame0, node);
    boards.game.PlayFrames(2);
    using Kind = engine::WindowEvent::Kind;
    const auto post = [&](Kind kind, int node) {
        engine::WindowEvents::Post({.kind = kind, .position = boards.PositionOfNode(node)});
    };
    // Each group of events arrives in a single frame, as if it had taken long.
    post(Kind::PointerDown, 0);
    post(Kind::PointerMove, 1);
    boards.game.PlayFrames();
    // The button is released over node 8 and the pointer is back at node 1 before the frame is
    // played. The drop must use the place of the release event, and likewise the press must find
    // node 0 and not node 1.
    post(Kind::PointerMove, 8);
    post(Kind::PointerUp, 8);
    post(Kind::PointerMove, 1);
    boards.game.PlayFrames();
    EXPECT_EQ(boards.Towers(true, false), "1:*1 8:*2");
}

TEST(Dragging, LiftedCultistStopsGlowing) {
    MatchWithoutCreeps boards;
    const UnitTower& cultist = boards.Build(Cultist63, 0);
    boards.game.Wait(0.2);
    ASSERT_NE(cultist.scripts.sign.wishes, 0u);
    boards.game.Press(boards.PositionOfNode(0));
    boards.game.Move(boards.PositionOfNode(6));
    // The preview is a copy of a glowing tower, so it would glow too if its sign weren't reset.
    EXPECT_EQ(TowerDrag::GetDragNDropTower()->scripts.sign.wishes, 0u);
}

TEST(Dragging, InvalidDropReturnsTowerAndSaysWhy) {
    MatchWithoutCreeps boards;
    const UnitTower& tower = boards.Build(Flame0, 0);
    boards.Build(Flame0, 1, 1);
    boards.Build(Freeze1, 2);
    boards.Build(Flame0, 3, 0, false);
    const std::string before = boards.Towers();
    const std::pair<glm::vec2, const char*> drops[] = {
        {boards.PositionOfNode(1), "txtCannotMergeOtherLevel"},
        {boards.PositionOfNode(2), "txtCannotMergeOtherCard"},
        {boards.PositionOfNode(9), "txtCannotChangeLocation"},
        {boards.PositionOfNode(3, false), "txtCannotChangeLocation"},
        {{5, 5}, "txtCannotChangeLocation"},
    };
    for (const auto& [place, why] : drops) {
        // Emptied for each drop, so that exactly one message is expected each time.
        boards.messages.clear();
        boards.game.Drag(boards.PositionOfNode(0), place);
        // Gives the tower time to return to its node before its picture is compared with it.
        boards.game.Wait(0.3);
        EXPECT_EQ(boards.messages, std::vector{LocText(why).Get()});
        EXPECT_EQ(boards.Towers(), before);
        EXPECT_TRUE(tower.renderObj->IsActive());
        EXPECT_EQ(tower.renderObj->transform.Position(), tower.GetPos());
    }
}

TEST(Dragging, StunnedAndOpposingTowersStayDown) {
    MatchWithoutCreeps boards;
    boards.Build(Flame0, 0);
    boards.Build(Flame0, 1).ApplyEffect(Effect_DB::GetPrefab("CatapultTowerStun"));
    boards.Build(Flame0, 2, 0, false);
    std::vector<int> pressed;
    TowerDrag::onTowerPressedE.Subscribe(TowerDrag::Instance().Get(),
                                         [&](UnitTower& tower) { pressed.push_back(tower.nodeID); });

    boards.TapNode(0);
    // Both towers have the same card and level, so the stun alone prevents this merge.
    boards.DragTower(1, 0);
    boards.game.Drag(boards.PositionOfNode(2, false), boards.PositionOfNode(0));
    // The press is reported for stunned and opposing towers too, although they can't be lifted.
    EXPECT_EQ(pressed, (std::vector{0, 1, 2}));
    EXPECT_EQ(boards.Towers(), "0:Flame*1 1:Flame*1");
    EXPECT_TRUE(boards.messages.empty());
}

TEST(Dragging, RefillsAmmoAndMovesIfAllowed) {
    MatchWithoutCreeps boards;
    UnitTower& moltov = boards.Build(Molotov50, 0, 2);
    boards.Build(Flame0, 2);
    moltov.UpdateRemainingAmmo(1);
    // Dropping a Molotov on an unrelated card refills its ammo instead of failing, so no message
    // about different cards appears.
    boards.DragTower(0, 2);
    EXPECT_EQ(moltov.remainingAmmo, moltov.Level().maxAmmo);
    EXPECT_EQ(std::ranges::count(boards.recorded, "Refill:0"), 1);
    EXPECT_TRUE(boards.messages.empty());

    // From here on, an empty node accepts the tower.
    TowerManager::Instance()->rules.mayMove = [](const UnitTower&) { return true; };
    moltov.UpdateRemainingAmmo(3);
    boards.DragTower(0, 10);
    boards.game.PlayFrames(2);
    EXPECT_EQ(boards.Towers(), "2:Flame*1 10:Molotov*3");
    // A move keeps the ammo. The tower is looked up again, because the one on the new node needn't
    // be the same object.
    EXPECT_EQ(boards.TowerOn(10).remainingAmmo, 3);
}

TEST(Dragging, EndsWhenTowerIsDeletedOrChanged) {
    MatchWithoutCreeps boards;
    // Both end a drag from outside while the button is still down. The second demotes a tower of
    // level 0, which removes it.
    const std::function<void()> endings[] = {
        TowerDrag::DeleteDraggedTower,
        [] { TowerDrag::GetDraggedTower()->ApplyEffect(Effect_DB::GetPrefab("Wolf Bite Demote")); },
    };
    const UnitTower& other = boards.Build(Freeze1, 4);
    for (const auto& end : endings) {
        boards.Build(Flame0, 0);
        boards.game.Press(boards.PositionOfNode(0));
        boards.game.Move(boards.PositionOfNode(4));
        end();
        boards.game.PlayFrames(2);
        EXPECT_EQ(CountPreviews(), 0u);
        // The drag is over by now, so this release must neither merge nor show a message.
        boards.game.Release(boards.PositionOfNode(4));
        EXPECT_EQ(boards.Towers(), "4:Freeze*1");
        EXPECT_FALSE(IsGrey(other));
        EXPECT_TRUE(boards.messages.empty());
    }
}
