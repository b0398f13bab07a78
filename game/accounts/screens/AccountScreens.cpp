/*
 * Turns the state and events of the sign-in into windows, toasts and dialogs. Events open the
 * sheet or start a notice, while `OnUpdate` polls for running work and open conflicts. The
 * references to the open windows keep a second one of the same sort from appearing.
 */
#include "game/accounts/screens/AccountScreens.h"

#include "engine/scene/Layout.h"
#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/NativeDialog.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"

using Notice = FirebaseAuthenticator::Notice;

static FirebaseAuthenticator& Authenticator() { return *FirebaseAuthenticator::Instance(); }

void AccountScreens::OnCreate() {
    Singleton::OnCreate();
    Authenticator().onLoginNeeded.Subscribe(this, [this] { OpenSheet("accounts/SignInSheet"); });
    Authenticator().onNotice.Subscribe(this, [this](Notice notice) { StartRoutine(ShowNotice(notice)); });
    SavedProgress::onChoiceRequested.Subscribe(this, &AccountScreens::AskAtOnce);
    // The profile form calls these handlers, so it needs no knowledge of the authenticator.
    PlayerProfileForm::account = {
        .signIn = [] { Authenticator().SignInPlayGamesAccount(false); },
        .createAccount = [] { Instance()->OpenSheet("accounts/NewAccountSheet"); },
        .signOut = [] { Authenticator().UploadAndSignOut(); },
        .deleteUserAccount = [](auto done) { Authenticator().DeleteUserAccount(std::move(done)); }};
}

engine::SceneObject* AccountScreens::Open(const std::string& layout) const {
    if (offer) return engine::Instantiate(engine::Layout::Template(layout), offer.Get());
    return StandardUIController::MainMenuActive() ? StandardUIController::Instance()->OpenWindow(layout) : nullptr;
}

void AccountScreens::OpenSheet(const std::string& layout) {
    // A repeated request is ignored while the first sheet is still open.
    if (sheet) return;
    sheet = Open(layout);
    // Block other popups, because one that has been waiting could cover the sheet.
    if (sheet && !PopupManager::blocker) PopupManager::blocker = sheet->GetComponent<NbWindow>();
}

void AccountScreens::OnUpdate() {
    const bool isWorking = Authenticator().IsWorking();
    // `Open` returns nullptr while there is no place for a window, so this tries again at each
    // update until the screen appears or the work ends.
    if (isWorking && !progress) progress = Open("accounts/SignInScreen");
    if (!isWorking && progress) engine::Destroy(progress);
    if (!isWorking && !question) Ask();
}

// Resuming clears the way for a postponed conflict, and the flag lets its question open above
// another window. With only one of them, `Ask` could still return early.
void AccountScreens::AskAtOnce() {
    StorageController::Instance()->ResumeConflict();
    isAskedAtOnce = true;
}

void AccountScreens::Ask() {
    using Kind = StorageController::Conflict::Kind;
    const auto& conflict = StorageController::Instance()->OpenConflict();
    if (Authenticator().IsNameChoiceOpen()) question = Open("accounts/NameSelectPopup");
    if (!conflict || conflict->isPostponed) return;
    // During the start-up offer nothing counts as occupied, because the question opens above the
    // offer.
    const bool isOccupied = !offer && (NbModal::ModalOpen() || StandardUIConditions::TutorialActive());
    // The flag is reset only when this check gets as far as reading it, that is, if the menu is
    // occupied and no sign-in is pending.
    if (isOccupied && !Authenticator().IsSignInPending() && !std::exchange(isAskedAtOnce, false)) return;
    // `NewerCopy` and `OtherDevice` share the last screen.
    question = Open(conflict->kind == Kind::OtherPlayer    ? "accounts/AccountWarningScreen"
                    : conflict->kind == Kind::OtherAccount ? "accounts/NewAccountScreen"
                                                           : "accounts/DeviceWarningScreen");
}

engine::Routine AccountScreens::ShowNotice(Notice notice) {
    co_await engine::RealSeconds(0.2); // the menu reloads after a download
    const bool isGoodNews = notice == Notice::SignedIn || notice == Notice::Downloaded;
    // Good news waits for the menu, while other notices may also appear during the offer. Both
    // conditions are read again at each check, so the notice follows changes while it waits.
    const auto canBeTold = [this, isGoodNews] {
        return StandardUIController::MainMenuActive() || (offer && !isGoodNews);
    };
    co_await engine::Until(canBeTold);

    const auto say = [this](const char* title, const char* message) {
        // During the offer the menu may not be there to hold a popup, so the platform's dialog is
        // used. It takes finished strings, hence the calls of `Get`.
        if (offer) NativeDialog::OpenDialog(LocText(title).Get(), LocText(message).Get(), LocText("txtOkay").Get());
        else StandardUIController::ShowGenericPopup({.title = title, .messages = {{message}}, .okText = "txtGotItBtn"});
    };
    switch (notice) {
    case Notice::SignedIn: ToasterManager::Toast("txtSignedInAndSaved"); break;
    case Notice::Downloaded: ToasterManager::Toast("txtProgressRestored"); break;
    case Notice::SignInFailed: say("SignInFailed", "SignInRestartGP"); break;
    case Notice::Mismatch: say("AccountMismatch", "AccountMismatchMsg"); break;
    case Notice::UploadFailed: say("txtUploadError", "txtUploadFailedMsg"); break;
    case Notice::DownloadFailed: say("txtDownloadError", "txtDownloadFailedMsg"); break;
    case Notice::Damaged: say("txtDownloadError", "txtCloudCopyDamagedMsg"); break;
    case Notice::LoginEnded:
        // Unlike the other notices, this one asks something: accepting it turns off the automatic
        // sign-in.
        StandardUIController::ShowGenericPopup({.title = "SignInFailed",
                                                .messages = {{"SignInRestartAuto"}},
                                                .okText = "txtYes",
                                                .cancelText = "txtNo",
                                                .onOk = &FirebaseAuthenticator::DisableAutoSignIn});
    }
}
