#include "game/ui/framework/AndroidBackButtonHandler.h"

#include "engine/window/Window.h"
#include "game/ui/framework/MenuInputManager.h"
#include "game/ui/framework/NbDialogMono.h"

static const engine::Registered<AndroidBackButtonHandler> registeredAndroidBackButtonHandler;

void AndroidBackButtonHandler::RegisterDialog(NbDialogMono& dialog) {
    UnregisterDialog(dialog);
    activeDialogs.push_back(&dialog);
}

void AndroidBackButtonHandler::UnregisterDialog(const NbDialogMono& dialog) { std::erase(activeDialogs, &dialog); }

void AndroidBackButtonHandler::OnUpdate() {
    if (HasActiveDialogs() && MenuInputManager::BackPress()) activeDialogs.back()->OnAndroidBackButtonPressed();
    else if (minimizeOnEmptyStack && MenuInputManager::BackPress()) engine::Window::Minimize();
}

void AndroidBackButtonHandler::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("minimizeOnEmptyStack", minimizeOnEmptyStack);
}
