#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

namespace engine {
class Button;
class Label;
} // namespace engine
class TooltipButton;

/// The button that upgrades every card that the player can pay for. Players get it once their cards have made them
/// strong.
class UpgradeAll : public engine::Component {
public:
    static constexpr float UnlockedAtCrit = 1.1f; ///< The critical multiplier that it takes.
    static bool UpgradeAllUnlocked();
    /// Raised after the cards were upgraded.
    static engine::Event<> OnUpgradeAll;

    bool showWhileUnlocked = false; ///< Players see it before they get it, with a lock.

    void UpgradeAllCards();
    void RefreshUpgradeAllDisplay();

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnFreemiumDiff(int difference);
    static void ContinueUpgradeAll();

    engine::Ref<engine::SceneObject> visContainer, lockedContainer;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Label> totalUpgrades;
    engine::Ref<TooltipButton> tooltipButton;
};
