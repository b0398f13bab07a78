#pragma once

#include "engine/scene/Component.h"

/// The corner of the menu's header. It has a button that opens a list of less common windows or, for newcomers, only
/// the settings button.
class MainMenuTopBar : public engine::Component {
public:
    void ControlButtons(bool dropDownActive);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> DropDownButton, SettingsButton;
};
