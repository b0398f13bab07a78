#include "game/ui/framework/NbDialogMono.h"

#include "game/ui/framework/AndroidBackButtonHandler.h"

static const engine::Registered<NbDialogMono> registeredNbDialogMono;

void NbDialogMono::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("canDismissWithBackButton", canDismissWithBackButton);
}

void NbDialogMono::OnEnable() {
    if (canDismissWithBackButton) AndroidBackButtonHandler::RegisterDialog(*this);
}
void NbDialogMono::OnDisable() { AndroidBackButtonHandler::UnregisterDialog(*this); }
