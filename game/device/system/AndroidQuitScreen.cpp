/*
 * Shows the quit dialog when a back press is still unhandled in the late update. The dialog's
 * methods, described by name below, either hide it again or quit the game.
 */
#include "game/device/system/AndroidQuitScreen.h"

#include "engine/input/Input.h"
#include "engine/scene/Loop.h"

static const engine::Registered<AndroidQuitScreen> registeredAndroidQuitScreen;

void AndroidQuitScreen::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("androidQuitScreenUI", androidQuitScreenUI)("background", background);
    f.Method("QuitAndroidGame", this, &AndroidQuitScreen::QuitAndroidGame)
        .Method("Hide", this, &AndroidQuitScreen::Hide);
}

void AndroidQuitScreen::OnLateUpdate() {
    if (engine::Input::ConsumeBackPress()) Show(true);
}

// The dialog and its background are switched together, so neither is left on the screen alone.
void AndroidQuitScreen::Show(bool shown) {
    androidQuitScreenUI->SetActive(shown);
    background->SetActive(shown);
}

void AndroidQuitScreen::QuitAndroidGame() {
    engine::Log::Info("Quitting the game!");
    engine::Loop::Quit();
}
