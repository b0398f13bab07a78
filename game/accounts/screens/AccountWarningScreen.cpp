/*
 * Asks whether to keep the account's progress or the local one, and offers the second only where
 * it is allowed. `OnStart` fills the cards and sets the choices. An answer goes through `Confirm`,
 * which closes the screen and then calls the chosen method of the authenticator; dismissing
 * cancels the sign-in.
 */
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/accounts/screens/AccountQuestion.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"

/// Shown if the account contains another player's progress. Beginners can't replace it with theirs, and neither can
/// players whose progress belongs to another account.
class AccountWarningScreen : public AccountQuestion {
public:
    int minArenaForAllOptions = 1;

    void Describe(engine::Fields& f) override {
        AccountQuestion::Describe(f);
        f("minArenaForAllOptions", minArenaForAllOptions);
        f.Method("ContinueSignIn", this, &AccountWarningScreen::ContinueSignIn);
        f.Method("OverrideSignIn", this, &AccountWarningScreen::OverrideSignIn);
    }

    void OnStart() override {
        const std::string lastAccount = AccountPrefs::UserUID.Get();
        const bool isMismatched = !lastAccount.empty() && lastAccount != FirebaseAuthenticator::UserID();
        // An empty last account doesn't count as a mismatch. With the default of 1, arena 0 gets a
        // single option, arena 1 gets both, and arena 5 gets a single one if the progress belongs
        // to another account.
        const bool hasAllOptions = UserData::Instance()->Arena() >= minArenaForAllOptions && !isMismatched;
        ShowSides(UserData::Instance()->Nickname(), FirebaseAuthenticator::UserName());
        Content().Text("Message", hasAllOptions ? "txtAccAllOption" : "txtAccSingleOption");
        Content()["Buttons/KeepLocal"].SetActive(hasAllOptions);
    }

private:
    using Choice = void (FirebaseAuthenticator::*)();

    void ContinueSignIn() {
        Confirm("txtKeepOnline", "txtKeepOnlineMsg", FirebaseAuthenticator::UserName(),
                &FirebaseAuthenticator::ContinueSignIn);
    }
    void OverrideSignIn() {
        Confirm("txtKeepLocal", "txtKeepLocalMsg", UserData::Instance()->Nickname(),
                &FirebaseAuthenticator::OverrideSignIn);
    }

    void Confirm(const char* title, const char* message, const std::string& name, Choice choice) {
        // The popup may outlive this screen, so `self` is checked first. `Close` succeeds once, so
        // only one answer takes effect.
        const auto choose = [self = engine::Ref(this), choice] {
            if (self && self->Close()) (FirebaseAuthenticator::Instance()->*choice)();
        };
        // Outside the menu the popup isn't available, so the choice applies without confirmation.
        if (!StandardUIController::MainMenuActive()) return choose();
        StandardUIController::ShowGenericPopup({.title = title,
                                                .messages = {{LocText(message, {TextStyles::UsernameInText(name)})}},
                                                .okText = "txtContinue",
                                                .cancelText = "txtCancel",
                                                .onOk = choose,
                                                .onCancel = [self = engine::Ref(this)] {
                                                    // Cancelling the confirmation doesn't lead back to
                                                    // the cards: it dismisses the question and cancels
                                                    // the sign-in.
                                                    if (self) self->Dismiss();
                                                }});
    }

    void Dismiss() override {
        // After an answer `Close` returns false, so a late close press can't cancel the sign-in
        // that was just chosen.
        if (!Close()) return;
        FirebaseAuthenticator::Instance()->CancelSignIn();
        ToasterManager::Toast("txtCancelSignIn");
    }
};

static const engine::Registered<AccountWarningScreen> registeredAccountWarningScreen;
