// Shows a notice that live operations have published.

#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void ShowRemotePopup() {
    RemoteConfigPopup& popup = NbGameManager::settings.remotePopup;
    if (!std::exchange(popup.isActive, false)) return;
    StandardUIController::ShowGenericPopup(
        {.title = LocText::Final(popup.title), .messages = {{LocText::Final(popup.text)}}});
}

void CheckForRemoteConfigPopup() {
    if (NbGameManager::settings.remotePopup.isActive) PopupManager::Show(PopupType::RemoteConfig, {&ShowRemotePopup});
}

const StartupCheck remotePopupCheck{StartupCheck::Step::RemoteConfigPopup, &CheckForRemoteConfigPopup};

} // namespace
