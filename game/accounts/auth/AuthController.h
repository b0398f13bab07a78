#pragma once

#include "engine/core/Event.h"
#include "game/accounts/auth/CredentialProvider.h"

enum class AuthState { NotInitialized, SignedIn, NotSignedIn, PendingSignIn };

/// Handles signing in during the start, for save files that are mirrored before the record is loaded. It uses the same
/// `services::SignIn` as `FirebaseAuthenticator`, so both always have the same user.
class AuthController : public Singleton<AuthController> {
public:
    enum class SignInMethod { None, Google, Apple, GooglePlayGames, GameCenter, Anonymous };
    enum class AuthFailureReason { NONE, CRED_FAILED, LINK_FAILED, SIGN_IN_FAILED, CANCELLED, OTHER };
    enum class UnlinkFailureReason { NONE, CANCELLED, FAILED };
    using AuthCompleteEvent = std::function<void(bool success, AuthFailureReason)>;
    using UnlinkCompleteEvent = std::function<void(bool success, UnlinkFailureReason)>;

    AuthState State = AuthState::NotInitialized;
    /// `AccountChanged` is set when a different user signs in than the last time on this device. `FirstLocalSignIn`
    /// then says whether nobody had signed in before, and `IsNewUser` whether this sign-in created the account.
    bool AccountChanged = false, FirstLocalSignIn = false, IsNewUser = false;
    /// Returns a placeholder for logs if nobody is signed in.
    static std::string UserId();

    /// `done` is only called after a failure. Success is reported through `OnSignIn`.
    void SignInAnonymously(AuthCompleteEvent done = {});
    // If a user is already signed in, these link the login to their account.
    void SignInWithPlayGamesOrGameCenterOrAnonymous(AuthCompleteEvent done = {});
    void SignInWithGoogle(AuthCompleteEvent done = {});
    void SignInWithApple(AuthCompleteEvent done = {});
    void OnCredentialReceived(const std::optional<Credential>& credential, AuthCompleteEvent done = {});

    void UnlinkGooglePlayGamesSignIn(UnlinkCompleteEvent done = {});
    void UnlinkGoogleSignIn(UnlinkCompleteEvent done = {});
    void UnlinkAppleSignIn(UnlinkCompleteEvent done = {});

    // If the state is `NotSignedIn`, these call the handler at once instead of storing it. `OnSignIn` also does this if
    // the state is `SignedIn`.
    using SignInHandler = std::function<void(bool success, SignInMethod)>;
    void OnSignIn(engine::Object* owner, SignInHandler handler);
    void OnStateUpdateReceived(engine::Object* owner, SignInHandler handler);
    void OnCredentialLinked(engine::Object* owner, std::function<void(SignInMethod)> handler);
    void OnSignOut(engine::Object* owner, std::function<void(bool success)> handler);

    void OnCreate() override;

private:
    template <class Provider> void SignInWith(SignInMethod method, AuthCompleteEvent done);
    void FailedSignIn(AuthFailureReason reason, const AuthCompleteEvent& done);
    void LinkCredential(const std::optional<Credential>& credential, AuthCompleteEvent done);
    static void Unlink(const std::string& providerId, UnlinkCompleteEvent done);
    void OnStateChanged();

    SignInMethod currentSignInMethod = SignInMethod::None;
    engine::Event<bool, SignInMethod> onSignIn, onStateUpdateReceived;
    engine::Event<SignInMethod> onCredentialLinked;
    engine::Event<bool> onSignOut;
};
