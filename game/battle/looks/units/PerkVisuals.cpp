/*
 * Listens to the drag hint of the tower above it, which must exist, and shows the `SwapLoop` sign
 * while the hint is `Swaps`.
 */
#include "game/battle/looks/units/PerkVisuals.h"

#include "game/battle/board/UnitTower.h"

namespace TDCore {

static const engine::Registered<PerkVisuals> registeredPerkVisuals;

void PerkVisuals::OnCreate() {
    object->GetComponentInParent<UnitTower>()->onDragHintChanged.Subscribe(this, [this](UnitTower::DragHint hint) {
        // Every other hint hides the sign, even if `EnableVisual` showed it.
        assignedVisuals.SetVisualActive(Type::SwapLoop, hint == UnitTower::DragHint::Swaps);
    });
}

void PerkVisuals::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("assignedVisuals", assignedVisuals.visualTypes);
}

} // namespace TDCore
