/*
 * A button that opens the window it names and hides itself if no layout of that name exists.
 * DropDownPanel uses the same check to count its options.
 */
#include "game/ui/menu/WindowButton.h"

#include "engine/scene/Layout.h"
#include "game/ui/menu/StandardUIController.h"

static const engine::Registered<WindowButton> registered;

void WindowButton::Describe(engine::Fields& f) {
    NbButton::Describe(f);
    f("window", window);
}

void WindowButton::OnCreate() {
    NbButton::OnCreate();
    onClick.Subscribe(this, [this] { StandardUIController::Instance()->OpenWindow(window); });
    if (!HasWindow()) object->SetActive(false);
}

bool WindowButton::HasWindow() const { return engine::Layout::Exists(window); }
