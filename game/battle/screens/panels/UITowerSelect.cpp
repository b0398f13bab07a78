#include "game/battle/screens/panels/UITowerSelect.h"

#include "engine/ui/widgets/Slider.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/screens/kit/UI.h"
#include "game/battle/screens/kit/UIItemCallback.h"
#include "game/battle/screens/kit/UITooltip.h"
#include "game/battle/screens/panels/SelectControl.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/core/texts/LocText.h"

#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<UITowerSelect> registeredUITowerSelect;

/// Names of the target modes that the player can choose, in the order of `TargetMode`.
static constexpr std::array targetModeNames = {"txtTargetNearestToGoal", "txtTargetNearest", "txtTargetStrongest",
                                               "txtTargetWeakest", "txtTargetRandom"};

static std::string FirstOf(const std::vector<float>& amounts) {
    return fmt::format("{:.0f}", amounts.empty() ? 0 : amounts.front());
}

static std::string NameOf(const UnitTower& tower) {
    const PlayerInfoStatic* card = UI::FindCard(tower.PlayerInfoStaticId);
    return card != nullptr ? card->Name() : tower.unitName;
}

void UITowerSelect::Describe(engine::Fields& f) {
    UIScreen::Describe(f);
    f("touchMode", touchMode)("allowTargetModeSwitch", allowTargetModeSwitch);
    f("allowTargetDirSwitch", allowTargetDirSwitch)("lbTowerName", lbTowerName)("lbTowerDesp", lbTowerDesp);
    f("firstUpgradeButton", firstUpgradeButton)("sellButton", sellButton)("targetModeButton", targetModeButton);
    f("sliderTargetDir", sliderTargetDir)("lbTargetDir", lbTargetDir);
}

void UITowerSelect::OnCreate() {
    choices.emplace_back(*firstUpgradeButton);
    for (int option = 1; option < upgradeOptions; ++option) {
        choices.emplace_back(UI::Clone(*firstUpgradeButton, fmt::format("BuildButton{}", option + 1)));
        choices.back().rootObj->SetSiblingIndex(option);
    }
    choices.emplace_back(*sellButton);
    for (int choice = 0; choice <= sale; ++choice) {
        UIItemCallback& callbacks = choices[choice].Callbacks();
        callbacks.downCB = [this, choice] { OnChoice(choice); };
        if (touchMode) continue;
        callbacks.enterCB = [this, choice] { Explain(choice); };
        callbacks.exitCB = UITooltip::Hide;
    }
    UIItemCallback::Of(*targetModeButton).downCB = [this] { OnTargetModeButton(); };
    sliderTargetDir->onChanged.Subscribe(this, [this](float degrees) {
        if (sTower) sTower->targetingDir = degrees;
        lbTargetDir->SetText(FirstOf({degrees}));
    });
}

void UITowerSelect::Show(UnitTower& tower) {
    ShowScreen(static_cast<bool>(sTower));
    sTower = &tower;
    SelectControl::SelectUnit(tower);
    Arm(none);
    UpdateDisplay();
}

void UITowerSelect::Hide() {
    sTower = nullptr;
    SelectControl::ClearAll();
    UITooltip::Hide();
    HideScreen();
}

void UITowerSelect::UpdateDisplay() {
    const PlayerInfoStatic* card = UI::FindCard(sTower->PlayerInfoStaticId);
    lbTowerName->SetText(NameOf(*sTower));
    lbTowerDesp->SetText(card != nullptr ? card->Description3() : "");

    const TowerConstruction& work = sTower->construction;
    for (int option = 0; option < upgradeOptions; ++option) {
        const bool isOffered = option < work.GetUpgradeOptionCount() && work.ReadyForUpgrade(option);
        choices[option].SetActive(isOffered);
        if (!isOffered) continue;
        const UnitTower* next = work.GetUpgradeTower(option);
        choices[option].imgMain->SetPicture(next != nullptr ? next->icon : engine::Picture("Icons/upgrade"));
        choices[option].lbMain->SetText(FirstOf(work.GetUpgradeCost(option)));
    }
    choices[sale].SetActive(!work.disableSelling);
    choices[sale].lbMain->SetText(FirstOf(work.GetSellValue()));

    targetModeButton->SetActive(allowTargetModeSwitch && sTower->IsTurret());
    if (const auto mode = static_cast<std::size_t>(sTower->targetMode); mode < targetModeNames.size())
        UIObject(*targetModeButton).lbMain->SetText(LocText(targetModeNames[mode]).Get());
    const bool seesOnlyAhead = sTower->IsTurret() && sTower->targetingFov > 0 && sTower->targetingFov < 360;
    sliderTargetDir->object->SetActive(allowTargetDirSwitch && seesOnlyAhead);
    sliderTargetDir->SetValueSilently(sTower->targetingDir);
    lbTargetDir->SetText(FirstOf({sTower->targetingDir}));
}

void UITowerSelect::OnChoice(int choice) {
    if (!sTower) return;
    if (touchMode && choice != armed) return Arm(choice);
    Arm(none);
    if (choice == sale) sTower->construction.Sell();
    else if (!sTower->construction.Upgrade(choice)) return;
    Hide();
}

void UITowerSelect::Arm(int choice) {
    armed = choice;
    for (int each = 0; each <= sale; ++each) choices[each].imgHighlight->SetEnabled(each == armed);
    if (armed == none) UITooltip::Hide();
    else Explain(armed);
}

void UITowerSelect::Explain(int choice) const {
    if (!sTower) return;
    const TowerConstruction& work = sTower->construction;
    engine::SceneObject& button = *choices[choice].rootObj;
    if (choice == sale)
        return UITooltip::Show({.name = LocText("txtSellTower", {NameOf(*sTower)}).Get(), .cost = work.GetSellValue()},
                               button);
    const UnitTower* next = work.GetUpgradeTower(choice);
    const LocText title = next != nullptr ? LocText("txtUpgradeTo", {NameOf(*next)}) : LocText("txtUpgrade");
    UITooltip::Show({.name = title.Get(), .cost = work.GetUpgradeCost(choice)}, button);
}

void UITowerSelect::OnTargetModeButton() {
    if (!sTower) return;
    sTower->targetMode =
        static_cast<TargetMode>((static_cast<std::size_t>(sTower->targetMode) + 1) % targetModeNames.size());
    UpdateDisplay();
}

} // namespace TDCore
