/*
 * Stores the selected unit and moves the range ring and the node mark to it. The two are cleared
 * separately, so a node can stay marked after its unit is deselected.
 */
#include "game/battle/screens/panels/SelectControl.h"

#include "game/battle/looks/effects/RangeIndicator.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

static const engine::Registered<SelectControl> registeredSelectControl;

void SelectControl::SelectUnit(Unit& unit) {
    if (!Available()) return;
    SelectControl& self = *Instance();
    self.selectedUnit = &unit;
    self.rangeIndicator->Show(unit);
    self.nodeIndicator->transform.SetPosition(unit.GetPos());
    // A preview gets the range ring but no mark. Setting this on each selection also removes the
    // mark of the unit selected before.
    self.nodeIndicator->SetActive(!unit.IsPreview());
}

void SelectControl::ClearUnit() {
    if (!Available()) return;
    Instance()->selectedUnit = nullptr;
    Instance()->rangeIndicator->Hide();
}

void SelectControl::ClearNode() {
    if (Available()) Instance()->nodeIndicator->SetActive(false);
}

void SelectControl::ClearAll() {
    ClearUnit();
    ClearNode();
}

void SelectControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rangeIndicator", rangeIndicator)("nodeIndicator", nodeIndicator);
}

} // namespace TDCore
