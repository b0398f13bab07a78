// Asks players for a name if they haven't chosen one, or have lost it. Lets testers see the form's other views.

#include "game/accounts/screens/PlayerProfileForm.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/testers/Option.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/social/names/NameChoice.h"
#include "game/social/names/NicknameController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void OpenNameChoice() {
    PlayerProfileForm::hasAskedForName = true;
    StandardUIController::Instance()
        ->OpenWindow(PlayerProfileForm::layout)
        ->GetComponent<PlayerProfileForm>()
        ->asksOnlyForName = true;
}

void CheckForName() {
    if (PlayerProfileForm::hasAskedForName || PlayerPrefsHandler::TutorialTwoComplete.Get() != 1) return;
    if (!NameChoice::HasChosenName()) PopupManager::Show(PopupType::Profile, {&OpenNameChoice});
}

void AskForAnotherName() {
    if (!PlayerProfileForm::hasAskedForName && StartupCheck::MayShowWindows())
        PopupManager::Show(PopupType::Profile, {&OpenNameChoice});
}

const engine::PermanentSubscription asksWhenNameIsLost(NicknameController::OnNameLost, &AskForAnotherName);
const StartupCheck nameCheck{StartupCheck::Step::Profile, &CheckForName};

void OpenFormForTesters(std::function<void(PlayerProfileForm&)> setUp) {
    auto* form =
        StandardUIController::Instance()->OpenWindow(PlayerProfileForm::layout)->GetComponent<PlayerProfileForm>();
    form->GetComponent<NbWindow>()->OnFinishOpen.Subscribe(form, [form, setUp = std::move(setUp)] { setUp(*form); });
}

PlayerProfileForm::DebugView profileFormView{};
const testers::Details opensTheForm{.needs = &StandardUIController::MainMenuActive, .closes = true};
const testers::Option profileViewOption{"Profile Form", "ProfileFormView", &profileFormView};
const testers::Action profileViewAction{
    "Profile Form", "ShowProfileFormView",
    [] { OpenFormForTesters([](auto& form) { form.DebugAuthEnable(profileFormView); }); }, opensTheForm};
const testers::Action olderProfileAction{"Profile Form", "ShowFormWithoutAccounts",
                                         [] { OpenFormForTesters(&PlayerProfileForm::NoAuthEnable); }, opensTheForm};

} // namespace
