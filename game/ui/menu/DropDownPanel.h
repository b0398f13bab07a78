#pragma once

#include "game/ui/framework/NbModal.h"
#include "game/ui/menu/StandardMenuPage.h"

namespace engine {
class Image;
}

/// The key in the header that unfolds the rarer windows of the menu. While the settings are the only one, it opens them.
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

/// What it unfolds. It folds up again with the back key, with a tap beside it, and when another page comes.
class DropDownPanelContentContainer : public NbModal {
public:
    void ClosePanel() { object->SetActive(false); }
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void PageChanged(StandardMenuPage) { ClosePanel(); }

    engine::Ref<engine::SceneObject> rows; ///< Unfold from their corner.
};
