#pragma once

#include "engine/core/Event.h"
#include "services/cloud/CloudService.h"

#include <cstdint>

namespace services {

/// The account that contains the player's saves. Names, friends and leaderboards don't need one: there, the secret in
/// the player's record identifies the player. Each start begins signed out. Once signed in, the player stays so even if
/// the connection is interrupted.
class SignIn : public CloudService, public engine::Subscriber {
public:
    static SignIn& Instance();

    struct User {
        std::string id, displayName, email;
        /// Unix times in milliseconds. Signing in to an existing account returns them at least 2,000 apart.
        std::int64_t createdMs = 0, lastSignInMs = 0;
        /// Whether the account has a login. Otherwise it is anonymous, and only this device can access it.
        bool isLinked = false;
    };
    const std::optional<User>& CurrentUser() const { return user; }
    /// Returns an empty string if nobody is signed in.
    const std::string& UserId() const;
    /// Raised when the player has signed in, before the callback, and when they were signed out, even by another
    /// machine that deleted the account.
    engine::Event<> onStateChanged;

    /// Signs in to this device's anonymous account, and creates it if necessary. Gets the account's id.
    void SignInAnonymously(Callback<std::string> done);
    /// Signs in with a code of `GameServices`. Creates an account for the login if it has none.
    void SignInWithCode(const std::string& code, Callback<User> done);
    // These use the logins of `GameServices`, and fail in the same ways, but this device doesn't remember the login.
    void SignInWithPassword(const std::string& email, const std::string& password, Callback<User> done);
    void CreateAccount(const std::string& email, const std::string& password, const std::string& displayName,
                       Callback<User> done);

    void SignOut();

    /// Links the code's login to the current account. Fails as `LoginTaken` if the login belongs to another account.
    void Link(const std::string& code, Callback<User> done);
    void Unlink(Callback<User> done);
    void SetDisplayName(const std::string& name, Callback<User> done);
    /// Deletes the account with its login and its saves, and also the player's name and social data, all at once. Signs
    /// out all of its devices.
    void DeleteUser(Callback<Nothing> done);

private:
    SignIn();
    void Enter(backend::SignInTo request, Callback<User> done);
    void EnterByLogin(backend::LogIn login, Callback<User> done);
    void Change(backend::ChangeAccount change, Callback<User> done);
    void Forget();

    std::optional<User> user;
    std::string token;
};

} // namespace services
