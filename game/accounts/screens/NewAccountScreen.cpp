#include "game/accounts/FirebaseAuthenticator.h"
#include "game/accounts/screens/AccountQuestion.h"
#include "game/persistence/record/UserData.h"

/// Shown if the account is empty, but the progress on this device belonged to another account. The player may have
/// forgotten their password, or someone else may want to play.
class NewAccountScreen : public AccountQuestion {
public:
    void Describe(engine::Fields& f) override {
        AccountQuestion::Describe(f);
        f.Method("TakeAlong", this, &NewAccountScreen::TakeAlong);
        f.Method("StartAfresh", this, &NewAccountScreen::StartAfresh);
    }
    void OnStart() override { ShowSides(UserData::Instance()->Nickname(), LocText("txtNewAccount").Get()); }

private:
    void TakeAlong() {
        if (Close()) FirebaseAuthenticator::Instance()->OverrideSignIn();
    }
    void StartAfresh() {
        if (Close()) FirebaseAuthenticator::Instance()->StartAfresh();
    }
    void Dismiss() override {
        if (Close()) FirebaseAuthenticator::Instance()->CancelSignIn();
    }
};

static const engine::Registered<NewAccountScreen> registeredNewAccountScreen;
