#pragma once

#include "services/cloud/CloudService.h"

namespace services {

/// The device's own account for games. Here it is a login of the backend: an e-mail address and a password, after which
/// this device remembers a token for that server. It gives the codes that `SignIn` takes.
class GameServices : public CloudService {
public:
    static GameServices& Instance();
    /// For each answer: passwords are checked one after the other, and many may sign in at once.
    static constexpr float longestWaitSeconds = 30;

    struct Player {
        std::string id;
        std::string userName; ///< His account's display name, at first the one that he registered with.
        std::string email;
        std::string code; ///< The cloud accepts it once, within a minute.
    };

    /// Without asking him, by this device's token, and with a fresh code each time. Fails as `Missing` when there is no
    /// token or it has ended: then he has to be asked.
    void SignIn(Callback<Player> done);
    /// Fails as `WrongLogin`, `BadEmail` or `TooOften`.
    void SignInWithPassword(const std::string& email, const std::string& password, Callback<Player> done);
    /// Fails as `LoginTaken`, `BadEmail`, `BadPassword` or `TooOften`. No mail is ever sent.
    void Register(const std::string& email, const std::string& password, const std::string& userName,
                  Callback<Player> done);
    /// Ends this device's token.
    void SignOut();

    /// Who has signed in during this run.
    const std::optional<Player>& LocalPlayer() const { return player; }
    bool HasToken() const;

private:
    void LogIn(backend::Question question, Callback<Player> done);

    std::optional<Player> player;
};

} // namespace services
