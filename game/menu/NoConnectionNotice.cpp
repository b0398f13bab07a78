// Tells the player that what they have just tried to do needs the internet.

#include "game/core/NbGameManager.h"
#include "game/core/texts/StartText.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void Show() {
    if (StandardUIController::MainMenuActive())
        StandardUIController::ShowGenericPopup(
            {.title = "NoConnectionTitle", .messages = {{"NoConnectionMsg"}}, .okText = "txtOkay"});
    else
        NativeDialog::OpenDialog(
            StartText("NoConnectionTitle", "No Connection!"),
            StartText("NoConnectionMsg", "Could not reach the network so this action cannot be completed."),
            StartText("txtOk", "OK"));
}

const engine::PermanentSubscription noticesNoConnection(NbGameManager::OnConnectionMissed, &Show);

} // namespace
