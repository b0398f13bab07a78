#include "game/accounts/FirebaseAuthenticator.h"
#include "game/accounts/screens/AccountQuestion.h"
#include "game/persistence/record/UserData.h"

/// Shown for a new account whose login has a different name from the player's.
class NameSelectPopup : public AccountQuestion {
public:
    void Describe(engine::Fields& f) override {
        AccountQuestion::Describe(f);
        f.Method("KeepCurrentName", this, &NameSelectPopup::KeepCurrentName);
        f.Method("UseAccountName", this, &NameSelectPopup::UseAccountName);
    }

    void OnStart() override {
        ShowSides(UserData::Instance()->Nickname(), FirebaseAuthenticator::UserName());
        for (const char* trophies : {"Sides/Local/Trophies", "Sides/Remote/Trophies"})
            Content()[trophies].SetActive(false);
    }

private:
    void Choose(bool usesAccountName) {
        if (Close()) FirebaseAuthenticator::Instance()->ContinueAfterNameSelected(usesAccountName);
    }
    void KeepCurrentName() { Choose(false); }
    void UseAccountName() { Choose(true); }
    void Dismiss() override { KeepCurrentName(); }
};

static const engine::Registered<NameSelectPopup> registeredNameSelectPopup;
