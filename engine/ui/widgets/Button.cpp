/*
 * Raises `onClick` for a click or for Enter, provided that the control allows interaction at that
 * moment.
 */
#include "engine/ui/widgets/Button.h"

namespace engine {

static const Registered<Button> registeredButton;

void Button::Describe(Fields& f) {
    Control::Describe(f);
    f("click", onClick);
}

void Button::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) onClick();
}

void Button::OnSubmit() {
    if (IsInteractable()) onClick();
}

} // namespace engine
