/*
 * Plays a practice match through the same touches, buttons and testers' options that a person
 * would use, and checks what the board and the screen show. The fixture starts the match from the
 * testers' panel and gives both sides ample life and the player enough hammers, so a test can take
 * its time. Tests switch options through SROptions, act through the GameDriver, wait for the game
 * to follow, and then read TowerManager or the visible labels. Most waits are in game time, so the
 * order of acting, waiting and checking matters.
 */
#include "engine/animation/Animator.h"
#include "engine/scene/Layout.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/world/Camera.h"
#include "game/battle/board/TowerChanges.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/effects/RangeIndicator.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TDSave.h"
#include "game/battle/screens/building/HandBuilding.h"
#include "game/battle/screens/building/PieMenu.h"
#include "game/battle/screens/panels/SelectControl.h"
#include "game/battle/screens/panels/UIGameOverScreen.h"
#include "game/battle/screens/panels/UIPerkScreen.h"
#include "game/battle/screens/panels/WaysOut.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/core/testers/SROptions.h"
#include "tests/battle/screens/VisibleMatch.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// A practice match that was started from the testers' panel.
class Practice : public testing::Test {
protected:
    Practice() {
        game.StartGame();
        SROptions::Press("StartPracticeMatch");
        game.WaitUntil(GameControl::HasGameStarted, 30);
        // With 1000 lives, creeps that get through can't soon end the match under a slow test.
        GameControl::Instance()->life = GameControl::Instance()->aiLife = 1000;
        VisibleMatch::SetHammers(1000);
    }
    static int Towers() { return static_cast<int>(TowerManager::GetActiveTowerList(true).size()); }
    /// Drags from the build button, so that the carried tower hovers over `place`.
    void CarryTo(glm::vec2 place) {
        // The carried tower hovers at a distance from the finger, so the offset is added to bring
        // the tower, not the finger, over `place`. The finger's position is kept because LetGo
        // must release at the same point, which also means that CarryTo has to come first.
        game.Press(game.PositionOf("BuildKey"));
        game.Move(place + HandBuilding::Instance()->dragNDropOffset);
        game.PlayFrames();
        letGoAt = place + HandBuilding::Instance()->dragNDropOffset;
    }
    void LetGo() { game.Release(letGoAt); }

    MatchDriver match;
    // Bound to a part of match, so it must be declared after it: members are initialised in order
    // of declaration.
    GameDriver& game = match.game;
    glm::vec2 letGoAt{0};
};

} // namespace

TEST_F(Practice, DraggedTowerIsBoughtOnlyWhereItFits) {
    SROptions::Set("BuildMode", "DragNDrop");
    CarryTo(match.PositionOfNode(7));
    // Carrying alone buys nothing; the tower is placed on release.
    EXPECT_EQ(Towers(), 0);
    EXPECT_FALSE(VisibleMatch::Shows("DragLabel"));
    LetGo();
    EXPECT_NE(TowerManager::GetTowerOnNode(true, 7), nullptr);

    // Node 7 is taken by now, and the second place is the same node on the opponent's board.
    for (const glm::vec2 place : {match.PositionOfNode(7), match.PositionOfNode(7, false)}) {
        CarryTo(place);
        EXPECT_TRUE(VisibleMatch::ShowsText("Invalid Pos"));
        LetGo();
    }
    EXPECT_EQ(Towers(), 1);
    EXPECT_EQ(TowerManager::GetTowerPrice(true), 10);

    SROptions::Set("FreeFormMode", true);
    const glm::vec3 beside = TowerManager::GetNodePosition(true, 7) + glm::vec3(0.5f, 0, 0), onRoad(0.3f, 0, -0.7f);
    // In free-form mode three places are refused: half a unit beside a tower, an empty node of the
    // grid, and the point where creeps appear.
    const glm::vec3 emptyNode = TowerManager::GetNodePosition(true, 0), portal = Path::OfSide(true)->GetSpawnPoint();
    for (const glm::vec3& taken : {beside, emptyNode, portal}) {
        CarryTo(game.WorldToScreen(taken));
        EXPECT_TRUE(VisibleMatch::Shows("DragLabel"));
        LetGo();
        EXPECT_TRUE(VisibleMatch::ShowsText("Invalid build-point!"));
        EXPECT_EQ(Towers(), 1);
    }
    CarryTo(game.WorldToScreen(onRoad));
    LetGo();
    ASSERT_EQ(Towers(), 2);
    // The newest tower is the last in the list.
    UnitTower& free = *TowerManager::GetActiveTowerList(true).back();
    EXPECT_LT(glm::distance(free.GetPos(), onRoad), 0.05f);
    // A tower off the grid stands on a platform of its own rather than on the side's. The Ref
    // shows that this platform goes when the tower does.
    const engine::Ref<BuildPlatform> ownBoard = free.buildPlatform;
    EXPECT_NE(ownBoard.Get(), TowerManager::GetPlatform(true));
    free.Destroyed(false);
    EXPECT_FALSE(ownBoard);

    engine::SceneObject& original = *engine::SceneObject::Create("Ledge");
    original.AddComponent<BuildPlatform>()->size = {2, 1};
    const BuildPlatform& added = TowerManager::AddPlatform(original, {9, 0, 0}, {1, 0, 0, 0});
    // The platform is two nodes wide and centred on x = 9, so its second node lies half a unit
    // further, at 9.5.
    EXPECT_EQ(added.GetNode(1)->pos, glm::vec3(9.5f, 0, 0));
}

TEST_F(Practice, TowersOffTheGridMergeAndMove) {
    constexpr int flame = 0;
    const UnitTower& card = *Tower_DB::GetByPlayerInfoStaticID(flame);
    const glm::vec3 left(-1.2f, 0, -0.7f), right(1.2f, 0, -0.7f), corner = TowerManager::GetNodePosition(true, 0);
    // Gives the level of the player's tower within 0.05 of the point, or -1 if there is none. The
    // tolerance allows for positions that went through screen coordinates.
    const auto levelAt = [](const glm::vec3& point) {
        for (const UnitTower* tower : TowerManager::GetActiveTowerList(true))
            if (glm::distance(tower->GetPos(), point) < 0.05f) return tower->level;
        return -1;
    };

    TowerManager::Instance()->freeFormMode = true;
    struct Case {
        glm::vec3 from, to;
    };
    // Merges from free ground to free ground, from free ground to the grid, and from the grid to
    // free ground. `corner` can be compared exactly below because the cases hold copies of the
    // same value.
    for (const auto& [from, to] : {Case{left, right}, Case{left, corner}, Case{corner, right}}) {
        TowerManager::DestroyAllTowers(true);
        for (const glm::vec3& point : {from, to})
            if (point == corner) MatchDriver::Build(flame, 0);
            else TowerManager::BuildNewTower(card, true, FreeGround::NodeAt(point));
        game.Wait(0.6);
        game.Drag(game.WorldToScreen(from), game.WorldToScreen(to));
        game.Wait(0.6);
        EXPECT_EQ(Towers(), 1);
        EXPECT_EQ(levelAt(to), 1);
    }

    // The last case left a single tower of level 1 at `right`. Promoting it must keep it there and
    // not put it on a node of the grid.
    TowerChanges::Promote(*TowerManager::GetActiveTowerList(true).front());
    EXPECT_EQ(levelAt(right), 2);
    EXPECT_EQ(TowerManager::GetTowerOnNode(true, 0), nullptr);

    const auto drag = [&](const glm::vec3& from, const glm::vec3& to) {
        game.Wait(0.6);
        game.Drag(game.WorldToScreen(from), game.WorldToScreen(to));
        game.Wait(0.6);
    };
    SROptions::Set("FreeFormMode", false);
    drag(right, left);
    // This drag has to fail first, so that the same one after the switch shows what the option
    // does.
    EXPECT_EQ(levelAt(right), 2) << "towers should only move in free-form mode";
    SROptions::Set("FreeFormMode", true);
    drag(right, left);
    EXPECT_EQ(levelAt(left), 2);
    EXPECT_EQ(levelAt(right), -1);
    drag(left, left + glm::vec3(0.7f, 0, 0));
    EXPECT_TRUE(VisibleMatch::ShowsText("Invalid build-point!"));

    const glm::vec3 middle(0); // no node is near enough to take the tower
    // Created inactive, so that the side and the position are set before SetActive brings it into
    // play.
    engine::SceneObject& placed = *engine::InstantiateInactive(*card.object);
    placed.GetComponent<UnitTower>()->IsPlayer = true;
    placed.transform.SetPosition(middle);
    placed.SetActive(true);
    drag(middle, right);
    EXPECT_EQ(levelAt(right), 0) << "a tower of the scene is picked up like any other";
    // The tower of level 2 at `left` and the one just placed.
    EXPECT_EQ(Towers(), 2);
}

TEST_F(Practice, PieMenuBuildsOnTappedNode) {
    match.TapNode(3);
    // The menu must stay away until its option is on.
    EXPECT_FALSE(VisibleMatch::Shows("PieButton"));
    SROptions::Set("UsePieMenuForBuild", true);
    SROptions::Press("AddMatchPanels");
    match.TapNode(3);
    game.Wait(0.5);
    game.Move(game.PositionOf("PieButton"));
    ASSERT_NE(SelectControl::GetSelectedUnit(), nullptr) << "the sample tower should be selected";
    // The ID is kept now, because the tap that follows builds the tower and the sample may no
    // longer be selected.
    const int shown = SelectControl::GetSelectedUnit()->prefabID;
    EXPECT_EQ(Towers(), 0);
    game.Tap("PieButton");
    EXPECT_EQ(match.TowerOn(3).prefabID, shown);

    const std::vector<glm::vec2> ring = GetPieMenuPos(3, {0, 0}, 120, 100);
    EXPECT_NEAR(ring[1].y, 105, 0.01);
    // Three buttons lie 120 degrees apart with the middle one on top. The outer two mirror each
    // other, and 105 * cos(120°) = -52.5 gives their height.
    EXPECT_NEAR(ring[0].x, -ring[2].x, 0.01);
    EXPECT_NEAR(ring[0].y, -52.5, 0.01);
}

TEST_F(Practice, PanelsOpenAndEndMatch) {
    SROptions::Press("AddMatchPanels");
    UnitTower& tower = match.Build(0, 12);
    match.TapNode(12);
    game.Wait(0.4);
    EXPECT_TRUE(VisibleMatch::Shows("TowerPanel"));
    EXPECT_EQ(SelectControl::GetSelectedUnit(), &tower);
    EXPECT_NE(engine::SceneManager::FindFirst<RangeIndicator>(), nullptr);
    // Removing the selected tower must also close its panel and take its range away.
    TowerManager::DestroyAllTowers(true);
    game.Wait(0.4);
    EXPECT_FALSE(VisibleMatch::Shows("TowerPanel"));
    EXPECT_EQ(engine::SceneManager::FindFirst<RangeIndicator>(), nullptr);

    UnitCreep& boss = *Waves::Manager().factory.Spawn(*UnitCreep::FindTemplate("Boss_Golem"), {.hp = 900, .sh = 100}, 0,
                                                      *Path::OfSide(true));
    // A quarter of the full shield should show as 0.25 on the bar.
    boss.sh = boss.GetFullSH() / 4;
    game.PlayFrames();
    EXPECT_NEAR(game.Get<engine::Slider>("Shield").Value(), 0.25, 0.02);

    SROptions::Set("CarryOver", true);
    PerkManager::GainRsc(7);
    GameControl::EndGame(MatchResult::Win);
    game.Wait(0.4);
    EXPECT_TRUE(VisibleMatch::ShowsText("Level Completed"));
    // The next level is named by hand, and the button then loads it. The perk currency is read
    // back from the save and the hammers from the new match.
    engine::SceneManager::FindFirst<UIGameOverScreen>()->GetComponent<WaysOut>()->nextLevelName = "MainUnseen";
    game.Tap("GameOverScreen/Frame/GoOn");
    game.WaitUntil([] { return engine::SceneManager::ActiveName() == "MainUnseen"; });
    EXPECT_EQ(TDSave::LoadPerkRsc(), 7);
    EXPECT_GT(RscManager::GetRscAmount(true), 900) << "the next level begins with what was left";
}

TEST_F(Practice, AbilityHitsWherePlayerPoints) {
    // Pressing twice makes sure that adding the abilities again does no harm to the first button.
    for (int twice = 0; twice < 2; ++twice) SROptions::Press("AddAbilities");
    game.WaitUntil([] { return !Waves::Creeps(true).empty(); });
    UnitCreep& creep = *Waves::Creeps(true).front();
    game.WaitUntil([&] { return creep.wpIdx > 1; });
    // With this much health the creep survives the hit, so the reference stays good. Floats near a
    // million are 0.0625 apart, fine enough to show the damage.
    creep.hp = 1e6f;
    game.Tap("Button0");
    // The button only readies the ability; the tap on the board is what makes it strike.
    EXPECT_FLOAT_EQ(creep.hp, 1e6f);
    game.Tap(game.WorldToScreen(creep.GetPos()));
    game.Wait(0.5);
    EXPECT_LT(creep.hp, 1e6f);
}

TEST_F(Practice, ShowsNoticeOverMatch) {
    SROptions::Set("OverlayMessage", "Hold on");
    game.PlayFrames();
    EXPECT_TRUE(VisibleMatch::ShowsText("Hold on"));
    SROptions::Set("OverlayMessage", "");
    game.PlayFrames();
    EXPECT_FALSE(VisibleMatch::Shows("Notice"));
}

TEST_F(Practice, PerkTreeLightsBoughtLines) {
    SROptions::Press("AddMatchPanels");
    auto& screen = *engine::SceneManager::FindFirst<UIPerkScreen>(true);
    engine::SceneObject& frame = *screen.object->Find("Frame");
    engine::SceneObject& item = *engine::Instantiate(engine::Layout::Template("battle/panels/IconKey"), &frame);
    const engine::SceneObject& connector = *engine::SceneObject::Create("Connector", &item);
    // Ties the item to the first upgrade of the first card in the deck, so the screen needs no
    // layout of its own for this test.
    screen.customLayout = {{&item, Tower_DB::PerksOf(TowerManager::GetDeck(true)[0]->prefabID).upgrades.at(0).at(0)}};
    screen.Show();
    // Show moves the connector out of its item and makes it the frame's first child. It stays dark
    // until the perk is bought.
    EXPECT_EQ(frame.Child(0), &connector);
    EXPECT_FALSE(connector.IsActive());
    screen.OnPurchaseButton();
    EXPECT_TRUE(connector.IsActive());
}

TEST_F(Practice, SecondFingerOnlyPinchesIfEnabled) {
    match.Build(0, 7);
    // The first finger rests on a tower while the second touches the build button. Without
    // pinching, the second finger must not build.
    game.Press(match.PositionOfNode(7), 1);
    game.Press(game.PositionOf("BuildKey"), 2);
    game.Release(game.PositionOf("BuildKey"), 2);
    game.Release(match.PositionOfNode(7), 1);
    EXPECT_EQ(Towers(), 1);

    SROptions::Set("PinchCamera", true);
    game.PlayFrames();
    const float fitting = engine::Camera::Main()->halfHeight;
    // The direction is almost one unit long, so the factors below are roughly the distance between
    // the fingers.
    const glm::vec2 middle = match.PositionOfNode(7, false), apart = glm::vec2(0.3f, -0.95f);
    game.Press(middle, 1);
    game.Press(middle + apart * 10.0f, 2);
    // From 10 to 400 the fingers spread about fortyfold, far more than the camera allows, so the
    // view must stop at 8/15 of the fitting height, about 0.53.
    for (const float far : {60, 120, 400}) game.Move(middle + apart * far, 2);
    game.Wait(3);
    EXPECT_NEAR(engine::Camera::Main()->halfHeight / fitting, 8 / 15.0, 0.02) << "the nearest that the camera allows";
    const float pitch = engine::Camera::Main()->Transform().Angles().x;
    // Near the ground the camera may tilt a little, but it should stay steep and just short of
    // looking straight down at 90 degrees.
    EXPECT_GT(pitch, 80);
    EXPECT_LT(pitch, 89.1);
}

TEST_F(Practice, SwingFollowsItsSetting) {
    const auto& figure = *match.Build(0, 7).renderObj->GetComponent<engine::Animator>();
    game.Wait(1);
    // Two different values show that the figure follows the option and doesn't just happen to rest
    // at one of them.
    for (const double time : {0.25, 1.0}) {
        SROptions::Set("TowerSwing", time);
        game.Wait(2);
        EXPECT_NEAR(figure.Part(), time, 0.002);
    }
}

TEST_F(Practice, KillsCanAlsoHelpOpponent) {
    for (const bool helps : {false, true}) {
        SROptions::Set("KillsForOpponent", helps);
        // The wait is repeated for both settings, because the first round destroys a creep and the
        // second needs one on each board again.
        game.WaitUntil([] { return !Waves::Creeps(true).empty() && !Waves::Creeps(false).empty(); });
        const int theirs = SpawnManager::CountActiveCreeps(false);
        // No frame passes between the two counts, so neither a new creep nor a tower's hit can
        // change the opponent's number. Only the option can make it fall, by exactly one.
        Waves::Creeps(true).front()->Destroyed(true);
        EXPECT_EQ(SpawnManager::CountActiveCreeps(false), theirs - (helps ? 1 : 0));
    }
}
