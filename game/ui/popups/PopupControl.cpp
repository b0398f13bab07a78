#include "game/ui/popups/PopupControl.h"

#include "engine/ui/widgets/Button.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

static const engine::Registered<PopupControl> registeredPopupControl;

void PopupControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("CloseButton", CloseButton)("manualCloseOnly", manualCloseOnly);
}

void PopupControl::OnPointerClick(engine::PointerEvent&) {
    constexpr double quietSeconds = 0.15; // a quick second tap was meant for the button that opened the window
    if (engine::Time::Real() - opened < quietSeconds) return;
    // A lesson relies on the window that it takes place in.
    if (CloseButton && !manualCloseOnly && !MenuTutorialController::VisualTutorialRunning()) CloseButton->onClick();
}
