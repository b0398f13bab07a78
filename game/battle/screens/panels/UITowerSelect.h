#pragma once

#include "game/battle/screens/kit/UIObject.h"
#include "game/battle/screens/kit/UIScreen.h"

namespace engine {
class Slider;
}

namespace TDCore {

class UnitTower;

/// The panel of one tower: its paid upgrades, its sale, and how and in which direction it aims.
class UITowerSelect : public UIScreen {
public:
    bool touchMode = true; ///< If true, upgrades and the sale need a second press. The first one explains them.
    bool allowTargetModeSwitch = true, allowTargetDirSwitch = true;

    void Show(UnitTower& tower);
    void Hide();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    static constexpr int upgradeOptions = 3;
    static constexpr int sale = upgradeOptions, none = -1; // a choice is an upgrade option, `sale` or `none`

    void UpdateDisplay();
    void OnChoice(int choice);
    void Arm(int choice);
    void Explain(int choice) const;
    void OnTargetModeButton();

    engine::Ref<engine::Label> lbTowerName, lbTowerDesp, lbTargetDir;
    engine::Ref<engine::SceneObject> firstUpgradeButton, sellButton, targetModeButton;
    engine::Ref<engine::Slider> sliderTargetDir;

    std::vector<UIButton> choices;
    engine::Ref<UnitTower> sTower;
    int armed = none;
};

} // namespace TDCore
