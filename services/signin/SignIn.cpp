#include "services/signin/SignIn.h"

#include "services/cloud/CloudClient.h"
#include "services/cloud/DeviceTokens.h"

#include <nlohmann/json.hpp>

namespace services {
namespace {

using backend::ChangeAccount;
using backend::SignInTo;
using TokenKind = DeviceTokens::Kind;

SignIn::User UserIn(const nlohmann::json& answer) {
    return {answer.at("id"),      answer.at("name"),       answer.at("email"),
            answer.at("created"), answer.at("lastSignIn"), answer.at("linked")};
}

} // namespace

SignIn& SignIn::Instance() {
    static SignIn signIn;
    return signIn;
}

SignIn::SignIn() { CloudClient::Instance().onSignedOut.Subscribe(this, &SignIn::Forget); }

const std::string& SignIn::UserId() const {
    static const std::string nobody;
    return user ? user->id : nobody;
}

// ---------------------------------------------------------------- signing in and out

void SignIn::Enter(SignInTo request, Callback<User> done) {
    // Revoke the token of an earlier run, or the account would collect another one with each start.
    if (request.by == SignInTo::By::Code) request.formerToken = DeviceTokens::Get(TokenKind::Account);
    Request(request, std::move(done), [this, request](const backend::Reply& reply) {
        const auto answer = nlohmann::json::parse(reply.text);
        const User entered = UserIn(answer);
        token = answer.value("token", request.proof);
        DeviceTokens::Set(request.by == SignInTo::By::Code ? TokenKind::Account : TokenKind::AnonymousAccount, token);
        CloudClient::Instance().KeepSignedInBy(token);
        user = entered;
        onStateChanged();
        return entered;
    });
}

void SignIn::SignInAnonymously(Callback<std::string> done) {
    const std::string kept = DeviceTokens::Get(TokenKind::AnonymousAccount);
    Enter({kept.empty() ? SignInTo::By::Nothing : SignInTo::By::Token, kept}, [=, this](const Answer<User>& answer) {
        if (!answer && answer.failure == Failure::Refused && !kept.empty()) { // the token no longer works
            DeviceTokens::Set(TokenKind::AnonymousAccount, "");
            return SignInAnonymously(done);
        }
        if (done) done({answer ? std::optional(answer.value->id) : std::nullopt, answer.error, answer.failure});
    });
}

void SignIn::SignInWithCode(const std::string& code, Callback<User> done) {
    Enter({SignInTo::By::Code, code}, std::move(done));
}

void SignIn::EnterByLogin(backend::LogIn login, Callback<User> done) {
    const Callback<std::string> exchange = [this, done = std::move(done)](const Answer<std::string>& code) {
        if (code) SignInWithCode(*code.value, done);
        else if (done) done({std::nullopt, code.error, code.failure});
    };
    Request(std::move(login), exchange, [](const backend::Reply& reply) {
        return nlohmann::json::parse(reply.text).at("code").get<std::string>();
    });
}

void SignIn::SignInWithPassword(const std::string& email, const std::string& password, Callback<User> done) {
    EnterByLogin({email, password}, std::move(done));
}

void SignIn::CreateAccount(const std::string& email, const std::string& password, const std::string& displayName,
                           Callback<User> done) {
    EnterByLogin({email, password, true, displayName}, std::move(done));
}

void SignIn::SignOut() {
    if (!user) return;
    CloudClient::Instance().KeepSignedInBy("");
    CloudClient::Instance().Send(backend::EndToken{token}, {});
    Forget();
}

void SignIn::Forget() {
    if (!user) return;
    for (const TokenKind kind : {TokenKind::Account, TokenKind::AnonymousAccount})
        if (DeviceTokens::Get(kind) == token) DeviceTokens::Set(kind, "");
    CloudClient::Instance().KeepSignedInBy("");
    token.clear();
    user.reset();
    onStateChanged();
}

// ---------------------------------------------------------------- the account

void SignIn::Change(ChangeAccount change, Callback<User> done) {
    Request(std::move(change), std::move(done), [this](const backend::Reply& reply) {
        const User changed = UserIn(nlohmann::json::parse(reply.text));
        if (UserId() == changed.id) user = changed;
        return changed;
    });
}

void SignIn::Link(const std::string& code, Callback<User> done) {
    Change({ChangeAccount::How::Link, code}, std::move(done));
}

void SignIn::Unlink(Callback<User> done) {
    Change({ChangeAccount::How::Unlink}, [this, done = std::move(done)](const Answer<User>& answer) {
        if (answer && UserId() == answer.value->id) { // from now on this token is the only way to sign in
            DeviceTokens::Set(TokenKind::AnonymousAccount, token);
            DeviceTokens::Set(TokenKind::Account, "");
        }
        if (done) done(answer);
    });
}

void SignIn::SetDisplayName(const std::string& name, Callback<User> done) {
    Change({ChangeAccount::How::Rename, name}, std::move(done));
}

void SignIn::DeleteUser(Callback<Nothing> done) {
    Request(ChangeAccount{ChangeAccount::How::Delete}, std::move(done), [this, id = UserId()](const backend::Reply&) {
        if (UserId() == id) Forget();
        return Nothing();
    });
}

} // namespace services
