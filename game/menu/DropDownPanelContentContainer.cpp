#include "game/menu/DropDownPanelContentContainer.h"

#include "engine/tween/Tween.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<DropDownPanelContentContainer> registeredDropDownPanelContentContainer;

void DropDownPanelContentContainer::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("rows", rows).Method("ClosePanel", this, &DropDownPanelContentContainer::ClosePanel);
}

void DropDownPanelContentContainer::OnEnable() {
    NbModal::OnEnable();
    rows->transform.SetLocalScale(0.7f);
    engine::Tween::Start(this, engine::ScaleTo(*rows, 1, 0.2f).With(engine::Ease::OutBack));
    StandardUIController::Instance()->OnPageChanged.Subscribe(this, &DropDownPanelContentContainer::PageChanged);
}

void DropDownPanelContentContainer::OnDisable() {
    NbModal::OnDisable();
    if (StandardUIController::Available()) StandardUIController::Instance()->OnPageChanged.Unsubscribe(this);
}

void DropDownPanelContentContainer::OnUpdate() {
    if (ClosePress()) ClosePanel();
}
