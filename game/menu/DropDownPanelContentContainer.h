#pragma once

#include "game/ui/framework/NbModal.h"
#include "game/ui/shell/StandardMenuPage.h"

/// The list that a `DropDownPanel` opens. It closes with the back key, a tap beside it, or a change of page.
class DropDownPanelContentContainer : public NbModal {
public:
    void ClosePanel() { object->SetActive(false); }
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void PageChanged(StandardMenuPage) { ClosePanel(); }

    engine::Ref<engine::SceneObject> rows; ///< The rows grow when the list opens.
};
