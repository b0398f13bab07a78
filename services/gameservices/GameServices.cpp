/*
 * Signs the player in to the backend with a stored token, a password or a new registration. All
 * three end in `LogIn`, which sets `player` and stores the token if the reply has one. The token
 * outlasts the run, but `player` doesn't, so a new run calls `SignIn` to get from one to the
 * other.
 */
#include "services/gameservices/GameServices.h"

#include "services/cloud/CloudClient.h"
#include "services/cloud/DeviceTokens.h"

#include <nlohmann/json.hpp>

namespace services {
namespace {

constexpr auto loginToken = DeviceTokens::Kind::Login;

// Ends the former token on the backend before the device forgets it. An empty `token` just signs
// out. Nobody waits for the backend's reply.
void ReplaceLoginToken(const std::string& token) {
    const std::string former = DeviceTokens::Get(loginToken);
    if (!former.empty()) CloudClient::Instance().Send(backend::EndToken{former}, {});
    DeviceTokens::Set(loginToken, token);
}

} // namespace

GameServices& GameServices::Instance() {
    static GameServices services;
    return services;
}

bool GameServices::HasToken() const { return !DeviceTokens::Get(loginToken).empty(); }

void GameServices::LogIn(backend::Question question, Callback<Player> done) {
    const auto enter = [this](const backend::Reply& reply) {
        const auto answer = nlohmann::json::parse(reply.text);
        // `at` throws if a field is missing, and does so before the assignment, so a bad reply
        // leaves the former player in place.
        player = {answer.at("id"), answer.at("userName"), answer.at("email"), answer.at("code")};
        if (answer.contains("token")) ReplaceLoginToken(answer.at("token"));
        return *player;
    };
    Request(std::move(question), std::move(done), enter, longestWaitSeconds);
}

void GameServices::SignIn(Callback<Player> done) {
    const std::string token = DeviceTokens::Get(loginToken);
    const auto take = [this, token, done = std::move(done)](const Answer<Player>& answer) {
        // The answer comes later, and the player may have signed in with a password since. The
        // comparison keeps a late refusal of the old token from erasing the new one. Other
        // failures, such as a lost connection, keep the token for another attempt.
        if (!answer && answer.failure == Failure::Missing && DeviceTokens::Get(loginToken) == token) {
            DeviceTokens::Set(loginToken, "");
            player.reset();
        }
        if (done) done(answer);
    };
    if (!token.empty()) return LogIn(backend::LogInAgain{token}, take);
    // Uses `take` as well, so that a `player` left without a token is reset.
    Later([take] { take({std::nullopt, "This device isn't signed in", Failure::Missing}); });
}

void GameServices::SignInWithPassword(const std::string& email, const std::string& password, Callback<Player> done) {
    LogIn(backend::LogIn{.email = email, .password = password, .wantsToken = true}, std::move(done));
}

void GameServices::Register(const std::string& email, const std::string& password, const std::string& userName,
                            Callback<Player> done) {
    LogIn(backend::LogIn{email, password, true, userName, true}, std::move(done));
}

void GameServices::SignOut() {
    player.reset();
    ReplaceLoginToken("");
}

} // namespace services
