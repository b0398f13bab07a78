#pragma once

#include "engine/scene/Component.h"

/// The header's corner has the button that unfolds the rarer windows or, for a newcomer, only that of the settings.
class MainMenuTopBar : public engine::Component {
public:
    void ControlButtons(bool dropDownActive);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SceneObject> DropDownButton, SettingsButton;
};
