#pragma once

#include "engine/scene/Component.h"
#include "game/cards/inventory/CardUpgrades.h"
#include "game/core/texts/LocText.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class TooltipButton;

/// The button that upgrades several cards at once.
class UpgradeAll : public engine::Component {
public:
    /// The critical multiplier that unlocks the button.
    static constexpr float UnlockedAtCrit = 1.1f;
    static bool UpgradeAllUnlocked();
    /// Raised after the cards have been upgraded.
    static engine::Event<> OnUpgradeAll;

    bool showWhileUnlocked = false; ///< Whether the button is shown with a lock before it is unlocked.

    void UpgradeAllCards();
    void RefreshUpgradeAllDisplay();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnFreemiumDiff(int difference);
    static void ContinueUpgradeAll(const CardUpgrades::Plan& plan);

    engine::Ref<engine::SceneObject> visContainer, lockedContainer;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Label> totalUpgrades;
    engine::Ref<TooltipButton> tooltipButton;
};
