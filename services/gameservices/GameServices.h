#pragma once

#include "services/cloud/CloudService.h"

namespace services {

/// The device's game account. On this machine, it is a login of the backend: an e-mail address and a password. After
/// signing in, the device stores a token for that server. The account provides the codes that the class `SignIn` needs.
class GameServices : public CloudService {
public:
    static GameServices& Instance();
    /// Time limit for each answer: passwords are checked one after the other, and many players may sign in at once.
    static constexpr float longestWaitSeconds = 30;

    struct Player {
        std::string id;
        std::string userName; ///< The account's display name. Initially the one from the registration.
        std::string email;
        std::string code; ///< The cloud accepts this code once, within a minute.
    };

    /// Signs in with this device's token, without asking the player, and gets a new code each time. Fails as `Missing`
    /// if there is no token or it was revoked. Then ask the player to sign in.
    void SignIn(Callback<Player> done);
    /// May fail as `WrongLogin`, `BadEmail` or `TooOften`.
    void SignInWithPassword(const std::string& email, const std::string& password, Callback<Player> done);
    /// May fail as `LoginTaken`, `BadEmail`, `BadPassword` or `TooOften`. No mail is ever sent.
    void Register(const std::string& email, const std::string& password, const std::string& userName,
                  Callback<Player> done);
    /// Revokes this device's token.
    void SignOut();

    /// Returns the signed-in player. Each run begins signed out.
    const std::optional<Player>& LocalPlayer() const { return player; }
    bool HasToken() const;

private:
    void LogIn(backend::Question question, Callback<Player> done);

    std::optional<Player> player;
};

} // namespace services
