/*
 * Adds the panels' layouts to a match with a HUD and connects them to the match's events. Tower
 * presses and removals control the tower panel, new units go to the boss bars, and the end of the
 * match opens the final screen. The static methods may be called repeatedly, since they look for
 * existing panels first.
 */
#include "game/battle/screens/panels/MatchPanels.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scene.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/screens/UIControl.h"
#include "game/battle/screens/overlays/UIOverlayBars.h"
#include "game/battle/screens/panels/SelectControl.h"
#include "game/battle/screens/panels/UIGameOverScreen.h"
#include "game/battle/screens/panels/UITowerSelect.h"

namespace TDCore {

static const engine::Registered<MatchPanels> registeredMatchPanels;

void MatchPanels::Add() {
    const UIControl* hud = engine::SceneManager::FindFirst<UIControl>();
    if (hud == nullptr || engine::SceneManager::FindFirst<MatchPanels>() != nullptr) return;
    engine::Instantiate(engine::Layout::Template("battle/panels/Selection"));
    engine::Instantiate(engine::Layout::Template("battle/panels/Panels"), hud->object);
}

void MatchPanels::AddAbilities() {
    Add(); // the panels include the tooltip
    // Remembers the row between calls, so that a second call doesn't add the buttons again.
    static engine::Ref<engine::SceneObject> row;
    const auto* panels = engine::SceneManager::FindFirst<MatchPanels>();
    if (panels == nullptr || row) return;
    row = engine::Instantiate(engine::Layout::Template("battle/panels/Abilities"), panels->object->Parent());
    row->SetSiblingIndex(panels->object->SiblingIndex()); // behind the panels' screens
}

void MatchPanels::OnCreate() {
    TowerDrag::onTowerPressedE.Subscribe(this, [this](UnitTower& tower) {
        // A press on the tower that is already selected closes its panel, and so does a press on a
        // tower that isn't the player's.
        if (tower.IsPlayer && SelectControl::GetSelectedUnit() != &tower) towerPanel->Show(tower);
        else towerPanel->Hide();
    });
    onRemoveTowerE.Subscribe(this, [this](UnitTower& tower) {
        // The removal of another tower leaves the panel open. This compares with the current
        // selection, so the selection must not be cleared before the event arrives.
        if (SelectControl::GetSelectedUnit() == &tower) towerPanel->Hide();
    });
    onNewUnitE.Subscribe(this, [this](Unit& unit) { bossBars->AddUnit(unit); });
    // Any result other than a win shows the message for a lost match.
    onGameOverE.Subscribe(this, [this](MatchResult result) { gameOverScreen->Show(result == MatchResult::Win); });
}

void MatchPanels::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("towerPanel", towerPanel)("bossBars", bossBars)("gameOverScreen", gameOverScreen);
}

} // namespace TDCore
