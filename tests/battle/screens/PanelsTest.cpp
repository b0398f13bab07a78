#include "engine/scene/Layout.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/screens/panels/UIGameOverScreen.h"
#include "game/battle/screens/panels/UIPerkScreen.h"
#include "game/battle/screens/panels/UITowerSelect.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "tests/battle/screens/VisibleMatch.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

class Panels : public testing::Test {
protected:
    Panels() {
        engine::Instantiate(engine::Layout::Template("battle/panels/Panels"), &game.Find("Hud/Controls"));
        game.PlayFrames();
    }
    template <class T> static T& Screen() { return *engine::SceneManager::FindFirst<T>(true); }
    void Tap(std::string_view path) {
        game.Tap(path);
        game.Wait(0.4);
    }

    VisibleMatch match;
    GameDriver& game = match.game;
};

} // namespace

TEST_F(Panels, PerkScreenSellsPerkAndRestoresSpeed) {
    const int perk = Tower_DB::PerksOf(TowerManager::GetDeck(true)[0]->prefabID).upgrades.at(0).at(0);
    Screen<UIPerkScreen>().perkIds = {-5, perk};
    engine::Time::SetScale(2);
    Tap("Bar/Perks");
    EXPECT_EQ(engine::Time::Scale(), 0);
    EXPECT_EQ(match.Count("Grid", "Item"), 1);
    Tap("Item0");
    Tap("Purchase");
    EXPECT_TRUE(PerkManager::IsPurchased(perk, true));
    EXPECT_FALSE(match.Shows("Purchase"));
    Tap("PerkScreen/Frame/Close");
    EXPECT_EQ(engine::Time::Scale(), 2);
    EXPECT_FALSE(match.Shows("PerkScreen"));
}

TEST_F(Panels, LeavingPauseOrEndResumesTime) {
    Tap("Bar/Pause");
    EXPECT_EQ(engine::Time::Scale(), 0);
    Tap("PauseScreen/Frame/GoOn");
    EXPECT_EQ(engine::Time::Scale(), 1);

    match.Build(0, 0);
    Tap("Bar/Pause");
    Tap("PauseScreen/Frame/Restart");
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_TRUE(TowerManager::GetActiveTowerList(true).empty());

    engine::Instantiate(engine::Layout::Template("battle/panels/Panels"), &game.Find("Hud/Controls"));
    Screen<UIGameOverScreen>().Show(true);
    game.Wait(0.4);
    EXPECT_TRUE(match.ShowsText("Level Completed"));
    Tap("GameOverScreen/Frame/Leave");
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");
}

TEST_F(Panels, TowerPanelChangesTargetAndSells) {
    GameControl::StartGame();
    UnitTower& tower = match.Build(0, 0);
    game.Wait(2);
    tower.targetMode = TargetMode::Random;
    Screen<UITowerSelect>().Show(tower);
    game.Wait(0.4);
    EXPECT_FALSE(match.Shows("Direction")) << "a tower that sees all around needs no direction";
    Tap("TargetMode");
    EXPECT_EQ(tower.targetMode, TargetMode::NearestToDestination);
    EXPECT_EQ(game.TextOf("TargetMode"), "Nearest To Goal");

    Tap("Sell");
    EXPECT_EQ(game.TextOf("Tooltip/Panel"), "Sell Flame");
    EXPECT_EQ(TowerManager::GetActiveTowerList(true).size(), 1u);
    Tap("Sell");
    game.Wait(3);
    EXPECT_TRUE(TowerManager::GetActiveTowerList(true).empty());
    EXPECT_FALSE(match.Shows("TowerPanel"));
    EXPECT_FALSE(match.Shows("Tooltip/Panel"));
}
