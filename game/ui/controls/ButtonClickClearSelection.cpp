/*
 * Moves the pointer router's focus to this object when the pointer enters, and clears it on exit.
 */
#include "game/ui/controls/ButtonClickClearSelection.h"

#include "engine/ui/pointer/PointerRouter.h"

static const engine::Registered<ButtonClickClearSelection> registeredButtonClickClearSelection;

void ButtonClickClearSelection::OnPointerEnter(engine::PointerEvent&) { engine::PointerRouter::SetFocus(object); }

void ButtonClickClearSelection::OnPointerExit(engine::PointerEvent&) {
    // Another object may have taken the focus meanwhile, and keeps it.
    if (engine::PointerRouter::Focus() == object) engine::PointerRouter::SetFocus(nullptr);
}
