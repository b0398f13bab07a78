/*
 * Turns logins from the credential providers into cloud sign-ins and tells listeners how they end.
 * A sign-in call stores the method and asks a provider for a credential, which
 * `OnCredentialReceived` uses to sign in, or to link if a user is already signed in. Success isn't
 * announced there: `SignIn` raises `onStateChanged`, and `OnStateChanged` compares the user with
 * the remembered one, updates `State` and the account flags, and then raises the events. Failed
 * sign-ins go through `FailedSignIn`, while a failed link request only reaches `done`.
 */
#include "game/accounts/auth/AuthController.h"

#include "game/accounts/FirebaseAuthenticator.h"
#include "game/accounts/auth/OtherCredentialProviders.h"
#include "game/accounts/auth/PlayGamesCredentialProvider.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/diagnostics/SessionInfo.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "services/signin/SignIn.h"

using services::Answer;
using services::SignIn;

void AuthController::OnCreate() {
    Singleton::OnCreate();
    SignIn::Instance().onStateChanged.Subscribe(this, &AuthController::OnStateChanged);
    // A user may already be signed in before this subscribes, so the state is read once by hand.
    // Without a user, `State` stays `NotInitialized`, and handlers passed to `OnSignIn` are stored
    // until a sign-in ends.
    OnStateChanged();
}

std::string AuthController::UserId() {
    return SignIn::Instance().CurrentUser() ? SignIn::Instance().UserId() : "firebase_user_unavailable";
}

void AuthController::OnStateChanged() {
    constexpr AccountPrefs::Text remembered{"auth-userIdRemote"};
    const std::optional<SignIn::User> user = SignIn::Instance().CurrentUser();
    if (!user) {
        // Only a change from `SignedIn` counts as signing out. Before the first sign-in, a missing
        // user is no news.
        if (State != AuthState::SignedIn) return;
        State = AuthState::NotSignedIn;
        return onSignOut(true);
    }
    // Raised whenever there is a user, even if the lines below find that nothing has changed.
    onStateUpdateReceived(true, currentSignInMethod);
    const bool isAnother = remembered.Get() != user->id;
    // Returns only if the same user was already signed in. If the user changes from A to B without
    // a sign-out in between, `State` was already `SignedIn`, but `isAnother` lets `onSignIn` be
    // raised again.
    if (std::exchange(State, AuthState::SignedIn) == AuthState::SignedIn && !isAnother) return;
    SessionInfo::Set(remembered.key, user->id);
    if (isAnother) {
        AccountChanged = true;
        // Has to be read before `Set` below replaces the remembered id. If A was remembered and B
        // signs in, this is false.
        FirstLocalSignIn = remembered.Get().empty();
        IsNewUser = FirebaseAuthenticator::IsNewUser(*user);
        remembered.Set(user->id);
        FirebaseLog::SetKey("uid", user->id);
    }
    // Comes last, so handlers already see the new flags and the new remembered id.
    onSignIn(true, currentSignInMethod);
}

// ---------------------------------------------------------------- signing in

void AuthController::FailedSignIn(AuthFailureReason reason, const AuthCompleteEvent& done) {
    if (State != AuthState::SignedIn) { // a failed link doesn't sign anyone out
        State = AuthState::NotSignedIn;
        onSignIn(false, SignInMethod::None);
    }
    if (done) done(false, reason);
}

void AuthController::SignInAnonymously(AuthCompleteEvent done) {
    // Set before the request, because `OnStateChanged` passes it to the listeners.
    currentSignInMethod = SignInMethod::Anonymous;
    SignIn::Instance().SignInAnonymously([self = engine::Ref(this), done](const Answer<std::string>& user) {
        if (user || !self) return;
        engine::Log::Warning("SignInAnonymouslyAsync encountered an error: {}", user.error);
        self->FailedSignIn(AuthFailureReason::OTHER, done);
    });
}

template <class Provider> void AuthController::SignInWith(SignInMethod method, AuthCompleteEvent done) {
    currentSignInMethod = method;
    const engine::Ref<AuthController> self = this;
    // Both functions check `self`, as the provider may answer after this controller is gone.
    Provider::Instance()->AcquireCredential(
        [self, done](const std::optional<Credential>& credential) {
            if (self) self->OnCredentialReceived(credential, done);
        },
        [self, done] {
            if (self) self->FailedSignIn(AuthFailureReason::CRED_FAILED, done);
        });
}

void AuthController::SignInWithPlayGamesOrGameCenterOrAnonymous(AuthCompleteEvent done) {
    // Only Play Games is tried. If it fails, `done` gets the reason, and nothing here falls back
    // to an anonymous sign-in.
    SignInWith<PlayGamesCredentialProvider>(SignInMethod::GooglePlayGames, std::move(done));
}
void AuthController::SignInWithGoogle(AuthCompleteEvent done) {
    SignInWith<GoogleNativeCredentialProvider>(SignInMethod::Google, std::move(done));
}
void AuthController::SignInWithApple(AuthCompleteEvent done) {
    SignInWith<AppleOauthCredentialProvider>(SignInMethod::Apple, std::move(done));
}

void AuthController::OnCredentialReceived(const std::optional<Credential>& credential, AuthCompleteEvent done) {
    // Checked when the credential arrives, not when it was requested, so a sign-in that finished
    // in the meantime turns this one into a link.
    if (State == AuthState::SignedIn) return LinkCredential(credential, std::move(done));
    if (!credential) return FailedSignIn(AuthFailureReason::CRED_FAILED, done);
    SignIn::Instance().SignInWithCode(credential->code, [self = engine::Ref(this), done](const auto& user) {
        if (!user) {
            engine::Log::Warning("SignInWithCredentialAsync encountered an error: {}", user.error);
            if (self) self->FailedSignIn(AuthFailureReason::SIGN_IN_FAILED, done);
        } else if (done) {
            done(true, AuthFailureReason::NONE);
        }
    });
}

// ---------------------------------------------------------------- links

void AuthController::LinkCredential(const std::optional<Credential>& credential, AuthCompleteEvent done) {
    if (!credential) return FailedSignIn(AuthFailureReason::CRED_FAILED, done);
    SignIn::Instance().Link(credential->code, [self = engine::Ref(this), done](const Answer<SignIn::User>& linked) {
        if (!linked) engine::Log::Warning("LinkWithCredentialAsync encountered an error: {}", linked.error);
        else if (self) self->onCredentialLinked(self->currentSignInMethod);
        if (done) done(static_cast<bool>(linked), linked ? AuthFailureReason::NONE : AuthFailureReason::LINK_FAILED);
    });
}

void AuthController::Unlink(const std::string& providerId, UnlinkCompleteEvent done) {
    const auto finish = [providerId, done](const Answer<SignIn::User>& unlinked) {
        if (!unlinked) engine::Log::Warning("Unlinking {} encountered an error: {}", providerId, unlinked.error);
        if (done) done(static_cast<bool>(unlinked), unlinked ? UnlinkFailureReason::NONE : UnlinkFailureReason::FAILED);
    };
    // The service's `Unlink` takes no provider, so it's called for the Play Games id alone. With
    // another id, `finish` gets an answer without a value, and `done` gets `false` and `FAILED`.
    if (providerId == PlayGamesCredentialProvider::providerId) SignIn::Instance().Unlink(finish);
    else finish({std::nullopt, "No such login is linked"});
}

void AuthController::UnlinkGooglePlayGamesSignIn(UnlinkCompleteEvent done) {
    Unlink(PlayGamesCredentialProvider::providerId, std::move(done));
}
void AuthController::UnlinkGoogleSignIn(UnlinkCompleteEvent done) {
    Unlink(GoogleNativeCredentialProvider::providerId, std::move(done));
}
void AuthController::UnlinkAppleSignIn(UnlinkCompleteEvent done) {
    Unlink(AppleOauthCredentialProvider::providerId, std::move(done));
}

// ---------------------------------------------------------------- listeners

void AuthController::OnSignIn(engine::Object* owner, SignInHandler handler) {
    // A handler that is called at once isn't stored, so it hears this one result and no later
    // ones.
    if (State == AuthState::SignedIn || State == AuthState::NotSignedIn)
        handler(State == AuthState::SignedIn, currentSignInMethod);
    else onSignIn.Subscribe(owner, std::move(handler));
}

void AuthController::OnStateUpdateReceived(engine::Object* owner, SignInHandler handler) {
    if (State == AuthState::NotSignedIn) handler(false, currentSignInMethod);
    else onStateUpdateReceived.Subscribe(owner, std::move(handler));
}

void AuthController::OnCredentialLinked(engine::Object* owner, std::function<void(SignInMethod)> handler) {
    if (State == AuthState::NotSignedIn) handler(currentSignInMethod);
    else onCredentialLinked.Subscribe(owner, std::move(handler));
}

void AuthController::OnSignOut(engine::Object* owner, std::function<void(bool)> handler) {
    if (State == AuthState::NotSignedIn) handler(true);
    else onSignOut.Subscribe(owner, std::move(handler));
}
