#include "game/accounts/screens/PreloadSignIn.h"

#include "engine/scene/Layout.h"
#include "game/accounts/screens/AccountScreens.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"

static const engine::Registered<PreloadSignIn> registeredPreloadSignIn;

engine::Routine PreloadSignIn::Offer() {
    constexpr const char* signInKey = "PreloadSignInShown";
    constexpr int maxTrophies = 5;
    if (!NbGameManager::settings.cloudSaveSourceOfTruth || NbPrefs::GetInt(signInKey, 0, true) != 0 ||
        UserData::Instance()->TotalTrophies() > maxTrophies)
        co_return;
    AccountScreens::Instance()->offer = engine::Instantiate(engine::Layout::Template("accounts/PreloadSignIn"));
    co_await engine::Until([] { return !AccountScreens::Instance()->offer; });
    NbPrefs::SetInt(signInKey, 1, true);
}

void PreloadSignIn::Describe(engine::Fields& f) {
    AccountQuestion::Describe(f);
    f.Method("SignIn", this, &PreloadSignIn::SignIn);
}

void PreloadSignIn::SignIn() { FirebaseAuthenticator::Instance()->SignInPlayGamesAccount(false); }

void PreloadSignIn::Dismiss() {
    if (!FirebaseAuthenticator::Instance()->IsSignInPending()) Close();
}

void PreloadSignIn::OnUpdate() {
    AccountQuestion::OnUpdate();
    if (StorageController::Instance()->IsFollowing() && !FirebaseAuthenticator::Instance()->MayReplaceRecord())
        Dismiss();
}
