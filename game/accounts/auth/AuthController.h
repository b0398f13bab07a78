#pragma once

#include "engine/core/Event.h"
#include "game/accounts/auth/CredentialProvider.h"

enum class AuthState { NotInitialized, SignedIn, NotSignedIn, PendingSignIn };

/// The sign-in of the start, for save files that are mirrored before the record is loaded. It watches the same
/// `services::SignIn` as `FirebaseAuthenticator`, so both know one user, whichever has signed him in.
class AuthController : public Singleton<AuthController> {
public:
    enum class SignInMethod { None, Google, Apple, GooglePlayGames, GameCenter, Anonymous };
    enum class AuthFailureReason { NONE, CRED_FAILED, LINK_FAILED, SIGN_IN_FAILED, CANCELLED, OTHER };
    enum class UnlinkFailureReason { NONE, CANCELLED, FAILED };
    using AuthCompleteEvent = std::function<void(bool success, AuthFailureReason)>;
    using UnlinkCompleteEvent = std::function<void(bool success, UnlinkFailureReason)>;

    AuthState State = AuthState::NotInitialized;
    /// The user isn't the one of last time; there was none; his account was made by this sign-in.
    bool AccountChanged = false, FirstLocalSignIn = false, IsNewUser = false;
    /// A placeholder for logs when nobody is signed in.
    static std::string UserId();

    /// Success is told by `OnSignIn` alone.
    void SignInAnonymously(AuthCompleteEvent done = {});
    // While somebody is signed in, these link the login to his account.
    void SignInWithPlayGamesOrGameCenterOrAnonymous(AuthCompleteEvent done = {});
    void SignInWithGoogle(AuthCompleteEvent done = {});
    void SignInWithApple(AuthCompleteEvent done = {});
    void OnCredentialReceived(const std::optional<Credential>& credential, AuthCompleteEvent done = {});

    void UnlinkGooglePlayGamesSignIn(UnlinkCompleteEvent done = {});
    void UnlinkGoogleSignIn(UnlinkCompleteEvent done = {});
    void UnlinkAppleSignIn(UnlinkCompleteEvent done = {});

    // A handler whose answer is known already is called at once, and not kept.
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
