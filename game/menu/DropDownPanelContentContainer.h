#pragma once

#include "game/ui/framework/NbModal.h"
#include "game/ui/shell/StandardMenuPage.h"

/// What a `DropDownPanel` unfolds. It folds up again with the back key, with a tap beside it, and when another page
/// comes.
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
