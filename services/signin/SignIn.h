#pragma once

#include "engine/core/Event.h"
#include "services/cloud/CloudService.h"

#include <cstdint>

namespace services {

/// The account that holds the player's saves. Nobody needs one for names, friends or leaderboards: there the secret in
/// his record proves him. Each start begins signed out; once signed in he stays so through breaks of the connection.
class SignIn : public CloudService, public engine::Subscriber {
public:
    static SignIn& Instance();

    struct User {
        std::string id, displayName, email;
        /// Unix time. They are less than 2,000 apart only in the answer that has made the account.
        std::int64_t createdMs = 0, lastSignInMs = 0;
        bool isLinked = false; ///< To a login. Otherwise it is anonymous, and only this device can get into it.
    };
    const std::optional<User>& CurrentUser() const { return user; }
    /// Empty when nobody is signed in.
    const std::string& UserId() const;
    /// Before the callback of what caused it. Also when his account was deleted on another machine.
    engine::Event<> onStateChanged;

    /// Answers the account's id, which stays the same on this device until he signs out.
    void SignInAnonymously(Callback<std::string> done);
    /// By a code of `GameServices`. The first one of a login makes its account.
    void SignInWithCode(const std::string& code, Callback<User> done);
    // The same logins as those of `GameServices`, with the same failures, but this device doesn't remember them.
    void SignInWithPassword(const std::string& email, const std::string& password, Callback<User> done);
    void CreateAccount(const std::string& email, const std::string& password, const std::string& displayName,
                       Callback<User> done);
    void SignOut();

    /// The code's login opens the current account from now on. Fails as `LoginTaken` when it has one of its own.
    void Link(const std::string& code, Callback<User> done);
    void Unlink(Callback<User> done);
    void SetDisplayName(const std::string& name, Callback<User> done);
    /// With its login, its saves and all else that it wrote, and the player's name and social rows, as one. All its
    /// machines are signed out.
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
