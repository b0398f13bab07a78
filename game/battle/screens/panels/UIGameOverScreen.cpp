/*
 * Picks the message for a won or lost match and then fades the screen in, so the text is set
 * before it becomes visible.
 */
#include "game/battle/screens/panels/UIGameOverScreen.h"

#include "game/ui/localization/LocalizedTMPro.h"

namespace TDCore {

static const engine::Registered<UIGameOverScreen> registeredUIGameOverScreen;

void UIGameOverScreen::Describe(engine::Fields& f) {
    UIScreen::Describe(f);
    f("lbGameOverMsg", lbGameOverMsg);
}

void UIGameOverScreen::Show(bool playerWon) {
    lbGameOverMsg->Show(playerWon ? "txtLevelCompleted" : "txtGameOver");
    ShowScreen();
}

} // namespace TDCore
