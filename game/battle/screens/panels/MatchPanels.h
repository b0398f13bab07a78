#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class UIGameOverScreen;
class UIOverlayHP;
class UITowerSelect;

/// Connects the controls that duels don't need: the player's towers have panels, bosses have health bars, and the match
/// ends with a simple screen.
class MatchPanels : public engine::Component {
public:
    /// Adds the panels to the HUD of the running match, unless it has them already.
    static void Add();
    /// Like `Add`, but also adds the buttons for the player's own abilities.
    static void AddAbilities();

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<UITowerSelect> towerPanel;
    engine::Ref<UIOverlayHP> bossBars;
    engine::Ref<UIGameOverScreen> gameOverScreen;
};

} // namespace TDCore
