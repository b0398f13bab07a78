#include "game/battle/screens/hud/UIBuildButton.h"

#include "engine/text/Look.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/screens/building/HandBuilding.h"
#include "game/battle/screens/hud/TwinHint.h"
#include "game/battle/screens/kit/UIItemCallback.h"
#include "game/core/settings/Experiments.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/liveops/UIExperimentController.h"
#include "game/ui/localization/LocalizedTMPro.h"

namespace TDCore {

static const engine::Registered<UIBuildButton> registeredUIBuildButton;

static constexpr int newcomerTrophies = 299;

void UIBuildButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("button", button)("costText", costText)("cardIconOverlay", cardIconOverlay);
    f("buildButtonShine", buildButtonShine)("refusal", refusal);
    f("buildFace", buildFace)("fullFace", fullFace)("fullText", fullText);
}

void UIBuildButton::OnCreate() {
    UIItemCallback::Of(*button->object).downCB = [this] { OnBuildButton(); };
    const auto refresh = [this](auto&&...) { UpdateBuildButton(); };
    onMatchReadyE.Subscribe(this, refresh);
    onNewTowerE.Subscribe(this, refresh);
    onBuildTowerE.Subscribe(this, refresh);
    onRscChangedE.Subscribe(this, refresh);
}

bool UIBuildButton::CanBuild() {
    return TowerManager::ReadyForSpawn() && !TowerManager::IsBoardFull(true) &&
           RscManager::HasSufficientRsc(TowerManager::GetTowerPrice(true), true);
}

void UIBuildButton::OnBuildButton() {
    if (HandBuilding::TakesPress()) return;
    const auto purchase = TowerManager::BuyTower(true);
    if (purchase == TowerManager::Purchase::Unaffordable) {
        GameControl::InvalidAction(LocText("txtNotEnoughHammers").Get());
        shaking.Kill();
        shaking = engine::Tween::Start(this);
        for (const float angle : {7, -6, 4, 0}) shaking.Append(engine::TurnLocallyTo(*refusal, {0, 0, angle}, 0.06f));
    }
    if (purchase != TowerManager::Purchase::Bought) return;
    if (GameController::IsTutorialGame()) {
        if (towersBuilt == 0) onTutorialActionE(TutorialStep::FirstUserTowerBuilt);
        if (towersBuilt == 3) onTutorialActionE(TutorialStep::AllUserTowerBuilt);
        onTutorialActionE(TutorialStep::UserTowerBuilt);
    }
    ++towersBuilt;
    UpdateBuildButton();
}

void UIBuildButton::UpdateBuildButton() {
    const int price = TowerManager::GetTowerPrice(true);
    costText->SetText(GroupedText(price));
    costText->color = engine::Look::ColorNamed(RscManager::HasSufficientRsc(price, true) ? "text" : "dangerLight");

    const bool canBuild = CanBuild();
    button->SetInteractable(canBuild);
    cardIconOverlay->SetActive(!button->IsInteractable());
    const bool isFull = TowerManager::IsBoardFull(true);
    buildFace->SetActive(!isFull);
    fullFace->SetActive(isFull);
    if (isFull) fullText->Show(TwinHint::CanMakeRoom() ? "txtMergeNow" : "txtBoardFull");
    buildButtonShine->SetActive(false);
    if (canBuild && GameControl::IsGamePlaying()) SuggestBuilding();
}

void UIBuildButton::SuggestBuilding() {
    const bool isNewcomer = GameController::match.player.trophies <= newcomerTrophies;
    const int shine = Experiments::Value("showBuildShine");
    buildButtonShine->SetActive((shine == 1 || (shine == 2 && isNewcomer)) &&
                                UIExperimentController::CanPlayEffect(UIExperimentController::UIEffect::BuildShine));
    if (isNewcomer && RscManager::GetRscAmount(true) % 50 == 0 && TowerManager::GetActiveTowerList(true).size() <= 10 &&
        Experiments::Value("showBuildOverMergeHint") == 1)
        onPopupMessageE(LocText("BuildTowersHint").Get(), false);
}

} // namespace TDCore
