/*
 * Builds a list with one row per region and tracks which row is picked. A tap on a row goes up to
 * the controller, which stores the code and moves the highlight. The choice reaches
 * NbPhotonManager only through ConfirmSelection.
 */
#include "game/menu/settings/RegionSelectController.h"

#include "engine/text/Look.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<RegionSectionScript> registeredRegionSectionScript;
static const engine::Registered<RegionSelectController> registeredRegionSelectController;

void RegionSectionScript::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("regionName", regionName)("selectedButton", selectedButton);
    f.Method("UpdateRegionSelection", this, &RegionSectionScript::UpdateRegionSelection);
}

// Looks for the controller among the parents, so a row works only below an object with a
// RegionSelectController.
void RegionSectionScript::UpdateRegionSelection() {
    object->GetComponentInParent<RegionSelectController>()->UpdateSections(regionCode);
}

void RegionSelectController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("RegionSectionPrefab", RegionSectionPrefab)("RegionSelectContent", RegionSelectContent);
    f.Method("ConfirmSelection", this, &RegionSelectController::ConfirmSelection);
}

void RegionSelectController::OnStart() {
    std::vector<std::string> regionCodes = CloudRegion::Deployed();
    // The empty code is the automatic choice. It goes in front, so two deployed regions give three
    // rows.
    regionCodes.insert(regionCodes.begin(), "");
    for (const std::string& code : regionCodes) {
        auto* row =
            engine::Instantiate(*RegionSectionPrefab, RegionSelectContent.Get())->GetComponent<RegionSectionScript>();
        row->regionCode = code;
        row->regionName->Show(CloudRegion::GetNameForRegionCode(code));
    }
    UpdateSections(UserData::Instance()->RegionPref());
}

// Runs once from OnStart with the saved preference and again for each tap. A code without a row
// highlights nothing, but still becomes the current selection.
void RegionSelectController::UpdateSections(const std::string& selectionCode) {
    currentSelection = selectionCode;
    for (RegionSectionScript* row : RegionSelectContent->GetComponentsInChildren<RegionSectionScript>()) {
        const bool isSelected = row->regionCode == currentSelection;
        row->selectedButton->SetActive(isSelected);
        row->regionName->color = engine::Look::ColorNamed(isSelected ? "textOnAccent" : "text");
    }
}

void RegionSelectController::ConfirmSelection() {
    NbPhotonManager::ChangeRegion(currentSelection);
    // Listeners run after the region change has been requested and before this window closes.
    onConfirmed();
    onConfirmed.Clear(); // a second tap must do nothing while the window closes
    GetComponent<NbWindow>()->CloseWindow();
}
