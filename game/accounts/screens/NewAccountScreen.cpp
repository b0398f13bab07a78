#include "game/accounts/FirebaseAuthenticator.h"
#include "game/accounts/screens/AccountQuestion.h"
#include "game/persistence/record/UserData.h"

/// An empty account on a device whose progress belonged to another: somebody has forgotten his password, or somebody
/// else wants to play.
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
