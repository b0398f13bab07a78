#include "game/battle/screens/hud/UIPerkButton.h"

#include "engine/text/Look.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/screens/hud/CardInfoPanel.h"
#include "game/battle/screens/hud/UIBuildButton.h"
#include "game/battle/screens/kit/UI.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/skills/screens/LevelPerkBadge.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/core/utilities/PublishedColor.h"
#include "game/liveops/UIExperimentController.h"
#include "game/ui/cards/CardStyle.h"
#include "game/ui/effects/Pulse.h"

namespace TDCore {

static const engine::Registered<UIPerkButton> registeredUIPerkButton;

void UIPerkButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("frame", frame)("iconBackground", iconBackground)("icon", icon)("levelText", levelText)("starCountText",
                                                                                              starCountText);
    f("starPulse", starPulse)("upgradePulse", upgradePulse)("perkBadge", perkBadge);
    f("button", button)("costText", costText)("costIcon", costIcon);
    f("ActiveShine", ActiveShine)("readyMarks", readyMarks);
}

void UIPerkButton::Initialize(const UnitTower& tower, bool ofPlayer, int deckSlot) {
    isPlayer = ofPlayer;
    slot = deckSlot;
    cardId = tower.PlayerInfoStaticId;
    prefabID = tower.prefabID;
    if (const PlayerInfoStatic* card = UI::FindCard(cardId)) {
        icon->SetPicture(CardStyle::GetPathToPlayerSprite(*card));
        TakePublishedColor(iconBackground->color, card->highlightColor);
        iconBackground->color = engine::Lerp(iconBackground->color, engine::Color(), 0.55f); // keeps dark cards visible
        frame->SetPicture(CardStyle::GetPathToRaritySprite(*card));
        perkBadge->UpdateVisuals(*card, isPlayer);
    }
    UpdateStarCount();
    ShowUpgrade();

    onTowerUpgradedE.Subscribe(this, &UIPerkButton::OnUpgraded);
    onNewTowerE.Subscribe(this, [this](UnitTower&) { // also raised when a tower is removed
        UpdateStarCount();
        ShowUpgrade();
    });
    if (isPlayer) onRscChangedE.Subscribe(this, [this](std::span<const int>, bool) { ShowUpgrade(); });
}

void UIPerkButton::UpdateStarCount() {
    const int stars = TowerManager::GetTowerStarCount(prefabID, isPlayer);
    starCountText->SetText(std::to_string(stars));
    starPulse->object->SetActive(stars > 0);
    if (stars > lastStarCount && UIExperimentController::CanPlayEffect(UIExperimentController::UIEffect::StarPulse))
        starPulse->Play();
    lastStarCount = stars;
}

void UIPerkButton::ShowUpgrade() {
    const std::optional<int> price = TowerUpgrades::PriceOf(isPlayer, slot);
    const int level = TowerUpgrades::LevelOfSlot(isPlayer, slot);
    levelText->SetText((price ? LocText("txtCardLevelShort", {std::to_string(level + 1)}) : LocText("txtMax")).Get());
    levelText->color = engine::Look::ColorNamed(level > 0 ? "gold" : "text");
    if (!button) return;

    const bool canBuy = TowerUpgrades::CanBuy(isPlayer, slot);
    costIcon->SetActive(price.has_value());
    if (price) costText->SetText(GroupedText(*price));
    costText->color = engine::Look::ColorNamed(canBuy ? "text" : "textSoft");
    button->SetInteractable(canBuy);
    for (const auto& mark : readyMarks) mark->SetActive(canBuy);
    ActiveShine->SetActive(canBuy && !UIBuildButton::CanBuild() &&
                           UIExperimentController::CanPlayEffect(UIExperimentController::UIEffect::UpgradeShine));
}

std::optional<int> UIPerkButton::UpgradePrice() const { return TowerUpgrades::PriceOf(isPlayer, slot); }

void UIPerkButton::OnUpgradeButtonClick() {
    if (isPlayer) TowerUpgrades::Buy(isPlayer, slot);
}

void UIPerkButton::OnUpgraded(int, int upgradedPrefabID, bool ofPlayer) {
    if (ofPlayer != isPlayer || upgradedPrefabID != prefabID) return;
    ShowUpgrade();
    upgradePulse->Play();
    const PlayerInfoStatic* card = UI::FindCard(cardId);
    if (!isPlayer || card == nullptr) return;
    const std::string gain = card->Description4();
    if (!gain.empty()) onPopupMessageE(card->Name() + ": " + gain + "!", false);
}

// ---------------------------------------------------------------- the finger

void UIPerkButton::OnPointerDown(engine::PointerEvent&) {
    hasShownInfo = false;
    holding.Stop();
    holding = StartRoutine(ShowInfoAfterHolding());
}

engine::Routine UIPerkButton::ShowInfoAfterHolding() {
    co_await engine::RealSeconds(isPlayer ? PlayerTowerHoldTime : OppTowerHoldTime);
    hasShownInfo = CardInfoPanel::Show(cardId);
}

void UIPerkButton::OnPointerUp(engine::PointerEvent&) { holding.Stop(); }

void UIPerkButton::OnPointerClick(engine::PointerEvent&) {
    if (!hasShownInfo) OnUpgradeButtonClick();
}

} // namespace TDCore
