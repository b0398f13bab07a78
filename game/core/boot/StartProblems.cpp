/*
 * Shows one dialog for each reason that keeps the game from starting. Most dialogs have a button
 * that quits the game. Those for an update and for unreadable saves open a link or an email
 * instead and then show themselves again, so the player can't get past them. The texts go through
 * `StartText`, which needs no language database.
 */
#include "game/core/boot/StartProblems.h"

#include "engine/scene/Loop.h"
#include "game/core/boot/StartText.h"
#include "game/core/links/StoreLinks.h"
#include "game/core/links/SupportMail.h"
#include "game/core/settings/Deployment.h"
#include "game/liveops/FirebaseLog.h"
#include "game/ui/NativeDialog.h"
#include "services/links/Links.h"

using engine::Loop;

// `Loop::Quit` is handed over as the button's callback, so the game keeps running until the player
// answers. The other dialogs that quit work the same way.
void StartProblems::NoConnection(int errorCode) {
    NativeDialog::OpenDialog(StartText("txtConnectionError", "Connection Error"),
                             StartText("txtConnectionErrorCode",
                                       "Please connect to the internet and start the game again.\nError Code: {0}",
                                       {std::to_string(errorCode)}),
                             StartText("txtOk", "OK"), &Loop::Quit);
}

void StartProblems::ForcedUpdate() {
    std::string message = StartText("txtUpdateMessage", "Please visit the store!");
    // The help page is optional. If the deployment names none, the message stays a single sentence
    // without an empty "Update help" line.
    if (const std::string help = Deployment::Text("support/updateHelpPage"); !help.empty())
        message += "\nUpdate help: " + help;
    NativeDialog::OpenDialog(StartText("txtUpdateRequired", "Update required"), message,
                             StartText("txtUpdate", "Update"), [] {
                                 // The store link is looked up when the button is pressed, not
                                 // when the dialog opens.
                                 services::Links::Open(StoreLinks::GetUpdateGameLink());
                                 ForcedUpdate(); // for the player who comes back without having updated
                             });
}

void StartProblems::CannotStartGame() {
    NativeDialog::OpenDialog(StartText("CannotStartGameTitle", "Cannot Start Game"),
                             StartText("CannotStartGameMsg",
                                       "This game requires services that this device doesn't have. "
                                       "Please update your system and try again."),
                             StartText("CloseApp", "Close App"), &Loop::Quit);
}

// The failure is logged before the dialog opens, because the player's only way on from there is to
// quit.
void StartProblems::AssetFetchFailed() {
    FirebaseLog::Error("Asset fetch failed");
    NativeDialog::OpenDialog(
        StartText("AssetFetchFailedTitle", "Asset fetch failed"),
        StartText("AssetFetchFailedMsg",
                  "Some assets failed to load repeatedly. Try reopening the app, or check {0} for an "
                  "update!",
                  {StoreLinks::GetStoreName()}),
        StartText("CloseApp", "Close App"), &Loop::Quit);
}

// Nothing is logged here, unlike for a failed fetch or start.
void StartProblems::Maintenance() {
    NativeDialog::OpenDialog(
        StartText("MaintenanceTitle", "Maintenance"),
        StartText("MaintenanceMsg", "We are improving the game. Please come back in a little while!"),
        StartText("CloseApp", "Close App"), &Loop::Quit);
}

void StartProblems::NotEnoughSpace() {
    NativeDialog::OpenDialog(
        StartText("txtNotEnoughSpaceTitle", "Not enough space"),
        StartText("txtNotEnoughSpaceDesc", "There is not enough space for storing your game data."),
        StartText("txtOk", "OK"), &Loop::Quit);
}

// There is no button to quit or to go on, so the game can't continue from this dialog with saves
// that it couldn't read.
void StartProblems::UnreadableSaves() {
    NativeDialog::OpenDialog(StartText("DataErrorTitle", "Data Error"),
                             StartText("DataErrorMsg",
                                       "An issue occurred loading your data. Please send us an email so we "
                                       "can get this fixed ASAP!"),
                             StartText("EmailSupport", "Email Support"), [] {
                                 // The argument tells these emails apart from other requests for
                                 // support.
                                 SupportMail::OpenContactEmail("Korvane Save Error");
                                 UnreadableSaves(); // nothing else can be done here
                             });
}

// The error's text goes to the log only. The player gets a general message, so callers can pass
// technical details.
void StartProblems::StartFailed(const std::string& error) {
    FirebaseLog::Error("The game can't start: " + error);
    NativeDialog::OpenDialog(StartText("CannotStartGameTitle", "Cannot Start Game"),
                             StartText("StartFailedMsg",
                                       "Something went wrong. Please start the game again. If it stays so, "
                                       "write to us!"),
                             StartText("CloseApp", "Close App"), &Loop::Quit);
}
