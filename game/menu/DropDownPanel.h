#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
}

/// The button in the header that unfolds the rarer windows of the menu. While the settings are the only one, it opens
/// them.
class DropDownPanel : public engine::Component {
public:
    void OpenPanel();
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> dropDownPanel;
    engine::Ref<engine::Image> dropDownIcon;
    bool settingsOnly = false;
};
