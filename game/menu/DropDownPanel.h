#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
}

/// The button in the header that opens a list of less common windows. If the list would only contain the settings, the
/// button opens them directly.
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
