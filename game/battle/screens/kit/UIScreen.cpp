/*
 * Fades a panel's canvas group in or out. A new fade replaces the running one, and a panel stops
 * blocking the pointer as soon as hiding begins.
 */
#include "game/battle/screens/kit/UIScreen.h"

#include "game/battle/screens/kit/UI.h"

namespace TDCore {

void UIScreen::ShowScreen(bool instant) {
    Group().interactable = Group().blocksPointer = true;
    fade.Kill();
    fade = UI::FadeIn(Group(), fadeSeconds);
    if (instant) fade.Complete();
}

void UIScreen::HideScreen(bool instant) {
    Group().blocksPointer = false;
    fade.Kill();
    fade = UI::FadeOut(Group(), fadeSeconds);
    if (instant) fade.Complete();
}

} // namespace TDCore
