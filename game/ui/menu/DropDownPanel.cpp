/*
 * Decides at the start what the menu key does, by counting the buttons in the panel whose windows
 * exist. With fewer than two, the key opens the settings directly; otherwise it activates the
 * panel. The panel's content unfolds whenever it is enabled and listens for page changes only
 * until it is disabled.
 */
#include "game/ui/menu/DropDownPanel.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "game/ui/menu/NotifiableBase.h"
#include "game/ui/menu/StandardUIController.h"
#include "game/ui/menu/WindowButton.h"

static const engine::Registered<DropDownPanel> registered;
static const engine::Registered<DropDownPanelContentContainer> registeredContent;

void DropDownPanel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("dropDownPanel", dropDownPanel)("dropDownIcon", dropDownIcon).Method("OpenPanel", this, &DropDownPanel::OpenPanel);
}

void DropDownPanel::OnStart() {
    int windows = 0;
    for (const WindowButton* option : dropDownPanel->GetComponentsInChildren<WindowButton>(true)) {
        if (!option->HasWindow()) continue;
        ++windows;
        // The key takes over the options of each usable button, so its own notification also
        // appears for what is hidden in the folded panel.
        GetComponent<NotifiableBase>()->Join(*option->GetComponent<NotifiableBase>());
    }
    settingsOnly = windows < 2;
    dropDownIcon->SetPicture(settingsOnly ? "Icons/settings" : "Icons/menu");
}

void DropDownPanel::OpenPanel() {
    if (settingsOnly) StandardUIController::Instance->OpenWindow("menu/SettingsWindow");
    else dropDownPanel->SetActive(true);
}

void DropDownPanelContentContainer::Describe(engine::Fields& f) {
    NbModal::Describe(f);
    f("rows", rows).Method("ClosePanel", this, &DropDownPanelContentContainer::ClosePanel);
}

void DropDownPanelContentContainer::OnEnable() {
    NbModal::OnEnable();
    // Starts smaller on every opening, since the last tween left the rows at full size.
    rows->transform.SetLocalScale(0.7f);
    engine::Tween::Start(this, engine::ScaleTo(*rows, 1, 0.2f).With(engine::Ease::OutBack));
    StandardUIController::Instance->OnPageChanged.Subscribe(this, &DropDownPanelContentContainer::PageChanged);
}

void DropDownPanelContentContainer::OnDisable() {
    NbModal::OnDisable();
    // The controller may already be gone when a scene is torn down.
    if (StandardUIController::Instance) StandardUIController::Instance->OnPageChanged.Unsubscribe(this);
}

void DropDownPanelContentContainer::OnUpdate() {
    // Closing just deactivates the object, so OnDisable ends the subscription whichever way the
    // panel closes.
    if (ClosePress()) ClosePanel();
}
