/*
 * Talks to the cloud as a player without a game of their own. Each question gets a number, goes
 * out over the link, and its reply is matched by that number from a queue. Replies can therefore
 * arrive in any order, and those for other requests wait until somebody asks for them. The helpers
 * for names, values and notifications all build on this one exchange.
 */
#include "tests/support/CloudPlayer.h"

#include "services/backend/Secrets.h"
#include "services/backend/storage/Sqlite.h"
#include "services/backend/tree/JsonText.h"
#include "services/backend/tree/Paths.h"
#include "services/cloud/CloudApp.h"
#include "services/cloud/LocalLink.h"
#include "services/realtime/protocol/Messages.h"

#include <chrono>

namespace backend = services::backend;
using services::Failure;

// The random secret makes every such player a new person. The name is taken last, because the
// profile contains the ID and push token that identification provides.
CloudPlayer::CloudPlayer(const std::string& name)
    : CloudPlayer(services::CloudLink::Open(services::CloudApp::ServerAddress()), backend::RandomHex(32)) {
    if (!name.empty() && !TakeName(name)) throw std::runtime_error("The name " + name + " isn't available");
}

CloudPlayer::CloudPlayer(std::unique_ptr<services::CloudLink> link, const std::string& secret) : link(std::move(link)) {
    // Leaves the ID and the push token empty.
    if (secret.empty()) return;
    const Reply named = Ask(backend::Introduce{secret});
    if (!named) throw std::runtime_error("Can't identify the player: " + named.text);
    id = services::realtime::UserIdOf(secret);
    pushToken = named.text;
}

bool CloudPlayer::TakeName(const std::string& name, int trophies) {
    const std::string profile = fmt::format(
        R"({{"PhotonUserId":"{}","AvatarId":0,"Nickname":{},"Trophies":{},"RegistrationToken":"{}","languageCode":"EN"}})",
        id, backend::json::Quoted(name), trophies, pushToken);
    // The lower-case key makes "Ben" and "BEN" compete for the same name, while the profile keeps
    // the spelling as given.
    const std::string key = backend::LowerCase(name);
    // Both entries go out in one request: the name leads to the profile, and the ID leads back to
    // the name. Any failure counts as not getting the name, even a lost connection.
    return WriteAll(services::Database::Changes()
                        .Set("nicknames/" + key, profile)
                        .Set("ids/" + id, backend::json::Quoted(key))) == Failure::None;
}

void CloudPlayer::SignInAnonymously() {
    const Reply reply = Ask(backend::SignInTo{backend::SignInTo::By::Nothing});
    if (!reply) throw std::runtime_error("Can't sign the player in: " + reply.text);
    account = backend::json::AsString(backend::json::Find(reply.text, "id")).value();
}

services::Database::Stored CloudPlayer::Read(const std::string& path) {
    const Reply reply = Ask(backend::Read{{{backend::Place::Kind::Node, path}}});
    if (!reply) throw std::runtime_error(path + " can't be read: " + reply.text);
    // A missing value isn't an error and gives nothing, unlike a failed request, which has thrown
    // above.
    return reply.found.at(0).exists ? std::optional(reply.found.at(0).value) : std::nullopt;
}

Failure CloudPlayer::Write(const std::string& path, const std::string& json) {
    return WriteAll(services::Database::Changes().Set(path, json));
}

Failure CloudPlayer::WriteAll(const services::Database::Changes& changes) { return Ask(changes.request).failure; }

Failure CloudPlayer::Notify(const std::string& token, const std::string& title) {
    using backend::json::Quoted;
    const std::string body = backend::json::Object(
        {{"body", Quoted("Come and see")}, {"title", Quoted(title)}, {"fcmToken", Quoted(token)}});
    return Ask(backend::Call{"/api/sendNotification", body}).failure;
}

int CloudPlayer::Send(backend::Question question) {
    link->Send({backend::Pack({++lastRequest, std::move(question)})});
    return lastRequest;
}

void CloudPlayer::ReceiveReplies() {
    const services::CloudLink::News news = link->Receive();
    for (const std::string& message : news.messages) replies.push_back(backend::UnpackReply(message));
    // Once the link has ended, the reason is kept, even if later news brings none.
    if (news.end) end = news.end;
}

bool CloudPlayer::HasReply(int request) {
    link->Wait(false);
    ReceiveReplies();
    // The reply stays in the queue, so `Await` can still fetch it.
    return std::ranges::find(replies, request, &Reply::id) != replies.end();
}

CloudPlayer::Reply CloudPlayer::Await(int request) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    for (ReceiveReplies();; ReceiveReplies()) {
        // The queue is searched from the front, so a request with several replies gets them in
        // order of arrival. It is searched before `end` is checked, so that replies that came in
        // before the connection broke are still delivered.
        if (const auto found = std::ranges::find(replies, request, &Reply::id); found != replies.end()) {
            Reply reply = std::move(*found);
            replies.erase(found);
            return reply;
        }
        if (end) return {request, Failure::Unreachable, *end};
        if (std::chrono::steady_clock::now() > deadline)
            throw std::runtime_error("The cloud hasn't replied within 60 seconds");
        link->Wait(true);
    }
}

backend::Operator CloudPlayer::Operator() {
    return backend::Operator(std::make_unique<backend::Sqlite>(services::LocalLink::DatabaseFile()));
}

void CloudPlayer::InsertRow(const std::string& path, const std::string& json) {
    backend::Store store(std::make_unique<backend::Sqlite>(services::LocalLink::DatabaseFile()));
    store.Transaction({path}, [&] { store.Put(path, {json}); });
}
