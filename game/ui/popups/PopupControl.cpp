#include "game/ui/popups/PopupControl.h"

#include "engine/ui/widgets/Button.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

static const engine::Registered<PopupControl> registeredPopupControl;

void PopupControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("CloseButton", CloseButton)("manualCloseOnly", manualCloseOnly);
}

void PopupControl::OnPointerClick(engine::PointerEvent&) {
    // A lesson counts on the window that it plays in.
    if (CloseButton && !manualCloseOnly && !MenuTutorialController::VisualTutorialRunning()) CloseButton->onClick();
}
