#include "game/menu/DropDownPanel.h"

#include "engine/ui/Image.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/shell/WindowButton.h"

static const engine::Registered<DropDownPanel> registeredDropDownPanel;

static const WindowSwitch dropDownSwitches[] = {
    {"menu/BattleHistory", [] { return ArenaCatalog::Current().showBattleHistory; }},
    {"menu/Leaderboard", [] { return ArenaCatalog::Current().showLeaderboard; }},
    {"menu/UpdateNotes", [] { return ArenaCatalog::Current().showUpdateNotes; }}};

void DropDownPanel::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("dropDownPanel", dropDownPanel)("dropDownIcon", dropDownIcon)
        .Method("OpenPanel", this, &DropDownPanel::OpenPanel);
}

void DropDownPanel::OnStart() {
    int windows = 0;
    for (const WindowButton* option : dropDownPanel->GetComponentsInChildren<WindowButton>(true)) {
        if (!option->HasWindow()) continue;
        ++windows;
        GetComponent<NotifiableBase>()->Join(*option->GetComponent<NotifiableBase>());
    }
    settingsOnly = windows < 2;
    dropDownIcon->SetPicture(settingsOnly ? "Icons/settings" : "Icons/menu");
}

void DropDownPanel::OpenPanel() {
    if (settingsOnly) StandardUIController::Instance()->OpenWindow("menu/SettingsWindow");
    else dropDownPanel->SetActive(true);
}
