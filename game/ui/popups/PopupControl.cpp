#include "game/ui/popups/PopupControl.h"

#include "engine/ui/widgets/Button.h"
#include "game/tutorial/lessons/MenuTutorialController.h"

static const engine::Registered<PopupControl> registeredPopupControl;

void PopupControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("CloseButton", CloseButton)("manualCloseOnly", manualCloseOnly);
}

void PopupControl::OnPointerClick(engine::PointerEvent&) {
    constexpr double quietSeconds = 0.25; // a quick second tap was meant for the button that opened the window
    if (engine::Time::Real() - opened < quietSeconds) return;
    // The window must stay open while a lesson guides the player, because the lesson may point at something in it.
    if (CloseButton && !manualCloseOnly && !MenuTutorialController::VisualTutorialRunning()) CloseButton->onClick();
}
