#include "game/ui/framework/MenuInputManager.h"

#include "engine/input/Input.h"
#include "engine/scene/Loop.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/popups/NativeDialog.h"

static const engine::Registered<MenuInputManager> registeredMenuInputManager;

bool MenuInputManager::BackPress() {
    return NativeDialog::Current() == nullptr && !(ignoresBack && ignoresBack()) && engine::Input::ConsumeBackPress();
}

void MenuInputManager::OnUpdate() {
    // A second press right after the last window closed was meant for that window.
    constexpr double quietSeconds = 0.1;
    if (NbModal::ModalOpen() || engine::Time::Real() - NbModal::LastClosedTime() < quietSeconds) return;
    if (BackPress()) QuitGamePopup();
}

void MenuInputManager::QuitGame() { engine::Loop::Quit(); }
