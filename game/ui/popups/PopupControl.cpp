#include "game/ui/popups/PopupControl.h"

#include "engine/ui/widgets/Button.h"

static const engine::Registered<PopupControl> registeredPopupControl;

void PopupControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("CloseButton", CloseButton)("manualCloseOnly", manualCloseOnly);
}

void PopupControl::OnPointerClick(engine::PointerEvent&) {
    if (CloseButton && !manualCloseOnly) CloseButton->onClick();
}
