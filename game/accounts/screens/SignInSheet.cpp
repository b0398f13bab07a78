#include "engine/core/Text.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/accounts/FirebaseAuthenticator.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/device/AudioManager.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "services/cloud/CloudApp.h"

/// Lets the player sign in to the game service or register. Closing it doesn't count as a failure.
class SignInSheet : public engine::Component {
public:
    bool isForNewAccount = false; ///< Whether the Enter key creates an account.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("email", email)("password", password)("problem", problem)("aloneNote", aloneNote)("warning", warning);
        f("signInButton", signInButton)("createButton", createButton)("isForNewAccount", isForNewAccount);
        f.Method("SignIn", this, &SignInSheet::SignIn).Method("CreateAccount", this, &SignInSheet::CreateAccount);
    }

    void OnStart() override {
        aloneNote->SetActive(services::CloudApp::IsLocalOnly());
        warning->Show(services::CloudApp::IsLocalOnly() ? "txtNoPasswordRecovery" : "txtForgottenPassword");
        email->SetTextSilently(AccountPrefs::UserEmail.Get());
        email->onSubmitted.Subscribe(this, [this](const std::string&) { password->Activate(); });
        email->onTabbed.Subscribe(this, [this] { password->Activate(); });
        password->onSubmitted.Subscribe(this, [this](const std::string&) {
            StartRoutine(Submit(isForNewAccount));
            password->Activate(); // for another try
        });
        (email->Text().empty() ? email : password)->Activate();
    }

private:
    using Player = services::GameServices::Player;

    void SignIn() { StartRoutine(Submit(false)); }
    void CreateAccount() { StartRoutine(Submit(true)); }

    engine::Routine Submit(bool createsAccount) {
        if (isWaiting) co_return;
        SetWaiting(true);
        const auto ask = [&](services::Callback<Player> done) {
            const std::string address(engine::text::Trim(email->Text()));
            auto& service = services::GameServices::Instance();
            if (createsAccount) service.Register(address, password->Text(), UserData::Instance()->Nickname(), done);
            else service.SignInWithPassword(address, password->Text(), done);
        };
        const services::PendingAnswer<Player> asked = services::Ask<Player>(ask);
        const auto player = co_await WaitAtMost(services::GameServices::longestWaitSeconds, asked);
        if (player) {
            GetComponent<NbWindow>()->CloseWindow();
            co_return FirebaseAuthenticator::Instance()->ContinueWithLogin(*player.value);
        }
        SetWaiting(false);
        problem->Show(ProblemOf(player.failure));
        AudioManager::PlaySFX("UI_Error");
    }

    void SetWaiting(bool waits) {
        isWaiting = waits;
        signInButton->SetInteractable(!waits);
        createButton->SetInteractable(!waits);
        problem->SetText("");
    }

    static const char* ProblemOf(services::Failure failure) {
        switch (failure) {
        case services::Failure::BadEmail: return "txtBadEmail";
        case services::Failure::BadPassword: return "txtBadPassword";
        case services::Failure::WrongLogin: return "txtWrongLogin";
        case services::Failure::LoginTaken: return "txtLoginTaken";
        case services::Failure::TooOften: return "txtTooManyTries";
        default: return "txtServerAway";
        }
    }

    engine::Ref<engine::TextInput> email, password;
    engine::Ref<LocalizedTMPro> problem, warning;
    engine::Ref<engine::SceneObject> aloneNote;
    engine::Ref<engine::Button> signInButton, createButton;
    bool isWaiting = false;
};

static const engine::Registered<SignInSheet> registeredSignInSheet;
