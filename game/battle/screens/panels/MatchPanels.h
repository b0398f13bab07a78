#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

class UIGameOverScreen;
class UIOverlayHP;
class UITowerSelect;

/// Connects the controls that a duel does without: a tower's panel opens at a touch, bosses get their bars, and the
/// match ends with a plain screen.
class MatchPanels : public engine::Component {
public:
    /// To the running match's HUD, once.
    static void Add();
    /// With the player's own abilities.
    static void AddAbilities();

    void OnCreate() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<UITowerSelect> towerPanel;
    engine::Ref<UIOverlayHP> bossBars;
    engine::Ref<UIGameOverScreen> gameOverScreen;
};

} // namespace TDCore
