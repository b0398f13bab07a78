/*
 * Ties the game's time scale to the pause screen: showing it sets the scale to 0, and hiding it
 * sets the scale to 1.
 */
#include "game/battle/screens/panels/UIPauseScreen.h"

namespace TDCore {

static const engine::Registered<UIPauseScreen> registeredUIPauseScreen;

void UIPauseScreen::Describe(engine::Fields& f) {
    UIScreen::Describe(f);
    f.Method("Show", this, &UIPauseScreen::Show).Method("Hide", this, &UIPauseScreen::Hide);
}

void UIPauseScreen::Show() {
    engine::Time::SetScale(0);
    ShowScreen();
}

void UIPauseScreen::Hide() {
    engine::Time::SetScale(1);
    HideScreen();
}

} // namespace TDCore
