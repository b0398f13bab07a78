/*
 * Opens the named window on a click, and hides the button at creation if `WindowSwitch` doesn't
 * offer that window. A later change of the switch doesn't update the button here.
 */
#include "game/ui/shell/WindowButton.h"

#include "game/ui/framework/WindowSwitch.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<WindowButton> registeredWindowButton;

void WindowButton::Describe(engine::Fields& f) {
    NbButton::Describe(f);
    f("window", window);
}

void WindowButton::OnCreate() {
    NbButton::OnCreate();
    onClick.Subscribe(this, [this] { StandardUIController::Instance()->OpenWindow(window); });
    if (!HasWindow()) object->SetActive(false);
}

bool WindowButton::HasWindow() const { return WindowSwitch::IsOffered(window); }
