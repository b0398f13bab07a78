#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

#include <optional>

class Pulse;

namespace TDCore {

class LevelPerkBadge;
class UnitTower;

/// A card of a side's deck, with its upgrade level and the stars of its towers on the board. Tapping one of the
/// player's own cards buys its next upgrade. Holding any card explains it.
class UIPerkButton : public engine::Component, public engine::PressHandler, public engine::ClickHandler {
public:
    static constexpr float PlayerTowerHoldTime = 0.8f, OppTowerHoldTime = 0.1f;

    void Initialize(const UnitTower& tower, bool ofPlayer, int deckSlot);
    void OnUpgradeButtonClick();
    /// Returns the price of the next upgrade, or nothing at the highest level.
    std::optional<int> UpgradePrice() const;
    int StarCount() const { return lastStarCount; }

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;
    void OnPointerClick(engine::PointerEvent& event) override;
    void Describe(engine::Fields& f) override;

private:
    void ShowUpgrade();
    void UpdateStarCount();
    void OnUpgraded(int newLevel, int upgradedPrefabID, bool ofPlayer);
    engine::Routine ShowInfoAfterHolding();

    engine::Ref<engine::Image> frame, iconBackground, icon;
    engine::Ref<engine::Label> levelText, starCountText;
    engine::Ref<Pulse> starPulse, upgradePulse;
    engine::Ref<LevelPerkBadge> perkBadge;
    // These are only set on the player's own cards.
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Label> costText;
    engine::Ref<engine::SceneObject> costIcon, ActiveShine;
    std::vector<engine::Ref<engine::SceneObject>> readyMarks; ///< Shown while the player can pay for the upgrade.

    bool isPlayer = true;
    int slot = 0, cardId = -1, prefabID = -1;
    int lastStarCount = 0;
    engine::RoutineHandle holding;
    bool hasShownInfo = false; ///< Whether the press has opened the card's description. Its release then buys nothing.
};

} // namespace TDCore
