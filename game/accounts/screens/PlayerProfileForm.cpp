#include "game/accounts/screens/PlayerProfileForm.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/TextInput.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/device/AudioManager.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/HabitFields.h"
#include "game/social/names/NameChoice.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/popups/PopupControl.h"
#include "game/ui/shell/StandardUIController.h"
#include "game/ui/widgets/PriceButton.h"
#include "services/signin/SignIn.h"

static const engine::Registered<PlayerProfileForm> registeredPlayerProfileForm;

PlayerProfileForm::Account PlayerProfileForm::account;

/// The name that the form suggests. Static, so that reopening the form doesn't change it.
static std::string suggestedName;

void PlayerProfileForm::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("popUpTitle", popUpTitle)("usernameText", usernameText)("nameInstructionsPrompt", nameInstructionsPrompt);
    f("setUsernameInputField", setUsernameInputField)("confirmButton", confirmButton)("premiumConfirmButton",
                                                                                      premiumConfirmButton);
    f("musicToggle", musicToggle)("sfxToggle", sfxToggle)("powerToggle", powerToggle);
    f("signInButton", signInButton)("createAccountButton", createAccountButton)("signOutButton", signOutButton);
    f("deleteButton", deleteButton)("accountRow", accountRow)("addressText", addressText)(
        "audioSettings", audioSettings)("gameLinks", gameLinks);
    f("besidesName", besidesName);
    static constexpr std::array listNames{"editorFirstObj", "editorAuthObj",    "editorNoAuthObj", "androidFirstObj",
                                          "androidAuthObj", "androidNoAuthObj", "iosFirstObj",     "iosAuthObj",
                                          "iosNoAuthObj",   "nameSelectObj"};
    for (std::size_t i = 0; i < views.size(); ++i) f(listNames[i], views[i]);
    f.Method("ContinueProfileCreation", this, &PlayerProfileForm::ContinueProfileCreation);
    f.Method("SignIn", this, &PlayerProfileForm::SignIn).Method("SignOut", this, &PlayerProfileForm::SignOut);
    f.Method("CreateFirebaseAccount", this, &PlayerProfileForm::CreateFirebaseAccount);
    f.Method("StopAutoSignIn", this, &PlayerProfileForm::StopAutoSignIn);
    f.Method("DeleteButtonPressed", this, &PlayerProfileForm::DeleteButtonPressed);
}

void PlayerProfileForm::OnStart() {
    if (!UserData::Available()) return;
    SetupToggles();
    AuthEnable();
    setUsernameInputField->onSubmitted.Subscribe(this, [this](const std::string&) {
        if (!chargesPrice) ContinueProfileCreation(); // the Enter key never spends gems
    });
}

void PlayerProfileForm::Close() { GetComponent<NbWindow>()->CloseWindow(); }

// ---------------------------------------------------------------- sound and power

void PlayerProfileForm::SetupToggles() {
    sfxToggle->SetOnSilently(!AudioManager::MuteSFX());
    musicToggle->SetOnSilently(!AudioManager::MuteMusic());
    powerToggle->SetOnSilently(UserData::Instance()->PowerSaveEnabled());
    sfxToggle->onChanged.Subscribe(this, &PlayerProfileForm::ApplyAudio);
    musicToggle->onChanged.Subscribe(this, &PlayerProfileForm::ApplyAudio);
    powerToggle->onChanged.Subscribe(this, &PlayerProfileForm::PowerSaveToggled);
}

void PlayerProfileForm::ApplyAudio(bool) {
    AudioManager::ChangeAudioSettings(!sfxToggle->IsOn(), !musicToggle->IsOn());
}

void PlayerProfileForm::PowerSaveToggled(bool on) {
    UserData::Instance()->userDataInfo.habits.manuallySetPowersave = true;
    UserData::Instance()->SetPowerSaveEnabled(on);
}

// ---------------------------------------------------------------- the views

void PlayerProfileForm::AuthEnable() {
    const bool isAskedByLesson = waitingForUsername && waitingForUsername();
    chargesPrice = NameChoice::HasChosenName() && !isAskedByLesson;
    const bool isNewcomer = PlayerPrefsHandler::TutorialTwoComplete.Get() != 1;
    if (isNewcomer) ShowView(DebugView::AndroidFirst);
    else if (!chargesPrice) ShowView(DebugView::NameSelect);
    else ShowView(services::SignIn::Instance().UserId().empty() ? DebugView::AndroidNoAuth : DebugView::AndroidAuth);
    ShowNameSection(asksOnlyForName);
    if (isNewcomer || asksOnlyForName) AllowOnlyButtonsToClose();
    if (asksOnlyForName)
        for (const auto& part : besidesName) part->SetActive(false);
}

void PlayerProfileForm::NoAuthEnable() {
    const bool isFirstName = !NameChoice::HasChosenName() && PlayerPrefsHandler::TutorialThreeComplete.Get() != 1;
    chargesPrice = NameChoice::HasChosenName() && PlayerPrefsHandler::TutorialThreeComplete.Get() >= 3;
    ShowNameSection(!chargesPrice);
    accountRow->SetActive(false);
    audioSettings->SetActive(!isFirstName);
    gameLinks->SetActive(!isFirstName);
    if (!chargesPrice) AllowOnlyButtonsToClose();
}

void PlayerProfileForm::ShowView(DebugView view) {
    constexpr std::size_t kinds = 3, ours = static_cast<std::size_t>(DebugView::AndroidFirst);
    const auto index = static_cast<std::size_t>(view);
    for (const auto& list : views)
        for (const auto& part : list) part->SetActive(false);
    for (const auto& part : views.at(index).empty() ? views[ours + index % kinds] : views[index]) part->SetActive(true);

    const bool isSignedIn = !services::SignIn::Instance().UserId().empty();
    const auto keepIf = [](const engine::Ref<engine::SceneObject>& button, bool works) {
        button->SetActive(button->IsActiveSelf() && works);
        return button->IsActiveSelf();
    };
    bool hasButtons = keepIf(signInButton, account.signIn && !isSignedIn);
    hasButtons |= keepIf(createAccountButton, account.createAccount && !isSignedIn);
    hasButtons |= keepIf(signOutButton, account.signOut && isSignedIn);
    hasButtons |= keepIf(deleteButton, account.deleteUserAccount && isSignedIn);
    accountRow->SetActive(hasButtons);
    addressText->object->SetActive(signOutButton->IsActiveSelf());
    if (isSignedIn) addressText->SetPlainText(services::SignIn::Instance().CurrentUser()->email);
}

void PlayerProfileForm::ShowNameSection(bool isNameSelection) {
    const UserData& user = *UserData::Instance();
    popUpTitle->Show(isNameSelection ? "txtNameSelection" : "txtSettings");
    TextStyles::ShowUsername(*usernameText, user.Nickname(), user.IsBattlePassUnlocked());
    nameInstructionsPrompt->Show(Nicknames::isNameLost ? "NameWasLost"
                                 : chargesPrice        ? "txtTypeNewName"
                                                       : "txtEnterUsername");
    if (suggestedName.empty()) suggestedName = NameGenerator::GenerateName(NameChoice::MaxNameLength, false);
    if (!chargesPrice) setUsernameInputField->SetText(suggestedName);
    confirmButton->object->SetActive(!chargesPrice);
    premiumConfirmButton->object->SetActive(chargesPrice);
    premiumConfirmButton->Show(NameChoice::PriceOfName(true));
}

void PlayerProfileForm::AllowOnlyButtonsToClose() {
    NbWindow& window = *GetComponent<NbWindow>();
    window.popupControl->manualCloseOnly = true;
    window.OverrideCanNativeClose(false);
    window.OnFinishOpen.Subscribe(this, [&window] { window.OverrideCanNativeClose(false); });
}

// ---------------------------------------------------------------- the name

void PlayerProfileForm::SetConfirmEnabled(bool enabled) {
    confirmButton->SetInteractable(enabled);
    premiumConfirmButton->GetComponent<engine::Button>()->SetInteractable(enabled);
}

void PlayerProfileForm::ShowNameIssue(const LocText& issue) {
    nameInstructionsPrompt->SetText("<color=\"dangerLight\">" + issue.Get() + "</color>");
    AudioManager::PlaySFX("UI_Error");
}

void PlayerProfileForm::ContinueProfileCreation() {
    if (NameChoice::IsApplying()) return;
    const std::string typed = setUsernameInputField->Text(), name = NameChoice::Clean(typed);
    // Keep the typed name, or a second tap would choose "Jrgen".
    if (NameChoice::LosesLetters(typed)) return ShowNameIssue("NameOnlyPlainLetters");
    setUsernameInputField->SetText(name);
    SetConfirmEnabled(false);
    NameChoice::Apply(name, chargesPrice, [self = engine::Ref(this), name](const std::optional<LocText>& issue) {
        if (!issue) {
            suggestedName.clear();
            ToasterManager::Toast({"txtWelcomeName", {TextStyles::UsernameInText(name)}});
        }
        if (!self) return;
        if (!issue) return self->Close(); // the buttons stay disabled
        self->SetConfirmEnabled(true);
        self->ShowNameIssue(*issue);
    });
}

// ---------------------------------------------------------------- the account

void PlayerProfileForm::SignIn() {
    account.signIn();
    UserData::Instance()->SaveUserData(false);
    Close();
}

void PlayerProfileForm::CreateFirebaseAccount() {
    account.createAccount();
    Close();
}

void PlayerProfileForm::StopAutoSignIn() { AccountPrefs::AutoLogin.Set(false); }

void PlayerProfileForm::SignOut() {
    StopAutoSignIn();
    account.signOut();
    Close();
}

void PlayerProfileForm::DeleteButtonPressed() {
    StandardUIController::ShowGenericPopup({.title = "txtPermanentlyDelete",
                                            .messages = {{"txtPermanentlyDeleteMsg"}},
                                            .okText = "txtDelete",
                                            .cancelText = "txtCancel",
                                            .onOk = [self = engine::Ref(this)] { self->DeleteConfirm(); },
                                            .okColour = TitleColours::Red,
                                            .cancelColour = TitleColours::Green});
}

void PlayerProfileForm::DeleteConfirm() {
    // "Cancel" is where "Delete" was in the first question, so further clicks in the same place don't delete anything.
    StandardUIController::ShowGenericPopup({.title = "txtAreYouSure",
                                            .messages = {{"txtDeleteWarning"}},
                                            .okText = "txtCancel",
                                            .cancelText = "txtDelete",
                                            .onCancel = [self = engine::Ref(this)] { self->DeleteAccount(); },
                                            .callCancelOnTapOff = false});
}

void PlayerProfileForm::DeleteAccount() {
    Close();
    account.deleteUserAccount([](bool isDeleted) {
        StandardUIController::ShowGenericPopup(
            {.title = isDeleted ? "txtAccountDeleted" : "txtSorry",
             .messages = {{isDeleted ? "txtAccountDeletedMsg" : "txtAccountNotDeletedMsg"}},
             .okText = "txtOkay"});
    });
}
