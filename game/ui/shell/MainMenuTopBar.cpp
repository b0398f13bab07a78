#include "game/ui/shell/MainMenuTopBar.h"

static const engine::Registered<MainMenuTopBar> registeredMainMenuTopBar;

void MainMenuTopBar::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("DropDownButton", DropDownButton)("SettingsButton", SettingsButton);
}

void MainMenuTopBar::ControlButtons(bool dropDownActive) {
    DropDownButton->SetActive(dropDownActive);
    SettingsButton->SetActive(!dropDownActive);
}
