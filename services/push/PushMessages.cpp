/*
 * Turns the player's inbox in the cloud into `onMessage` events. The first `GetToken` subscribes
 * to the client's introductions, and each of them makes `Named` listen to that player's inbox.
 * `TakeInbox` then queues what is new, and `Deliver` passes it on unless messages are held.
 */
#include "services/push/PushMessages.h"

#include "services/cloud/CloudApp.h"
#include "services/cloud/CloudClient.h"
#include "services/database/Database.h"
#include "services/realtime/protocol/Messages.h"

#include <nlohmann/json.hpp>
#include <utility>

namespace services {

PushMessages& PushMessages::Instance() {
    static PushMessages messages;
    return messages;
}

void PushMessages::GetToken(Callback<std::string> done) {
    if (!faults.error.empty() || !token.empty()) return Reply<std::string>(std::move(done), [this] { return token; });
    waitingForToken.push_back(std::move(done));
    if (std::exchange(isAsked, true)) return;
    CloudClient::Instance().onIntroduced.Subscribe(this, &PushMessages::Named);
    CloudClient::Instance().IntroducePlayerAgain();
}

void PushMessages::Named(const std::string& player, const std::string& handle) {
    CloudClient& client = CloudClient::Instance();
    // For the same player, `seen` survives a new introduction, so messages aren't raised twice.
    if (inbox != "inbox/" + player) {
        inbox = "inbox/" + player;
        undelivered.clear();
        seen.clear();
    }
    hasHeardInbox = false;
    client.StopListening(listener);
    listener = client.Listen(inbox, [this](const backend::Reply& reply) {
        if (reply) TakeInbox(reply.found.front().value);
    });

    for (Callback<std::string>& done : std::exchange(waitingForToken, {}))
        Reply<std::string>(std::move(done), [this] { return token; });
    if (std::exchange(token, handle) != handle) onToken(token);
}

void PushMessages::TakeInbox(const std::string& json) {
    // True for the first content after each introduction, and false for later changes.
    const bool haveWaited = !std::exchange(hasHeardInbox, true);
    const auto messages = nlohmann::json::parse(json.empty() ? "{}" : json);
    // Forgets numbers that have left the inbox. If a and b were seen and the inbox now holds b and
    // c, b is kept and only c is queued below.
    std::erase_if(seen, [&](const std::string& number) { return !messages.contains(number); });
    for (const auto& [number, message] : messages.items()) {
        if (!seen.insert(number).second) continue;
        undelivered.push_back({.from = message.value("from", ""),
                               .data = message.value("data", std::map<std::string, std::string>()),
                               .title = message.value("title", ""),
                               .body = message.value("body", ""),
                               .number = number,
                               .hasWaited = haveWaited});
    }
    if (!undelivered.empty()) Later([this] { Deliver(); });
}

void PushMessages::Deliver() {
    // If the player's record was just replaced, the new player mustn't get messages for the former one.
    const std::string_view secret = CloudApp::playerSecret ? CloudApp::playerSecret() : "";
    if (inbox != "inbox/" + realtime::UserIdOf(secret)) return;
    while (!isHeld && !undelivered.empty()) {
        const Message message = std::move(undelivered.front());
        // The message leaves the queue before its event, and the loop checks `isHeld` each time,
        // so a subscriber can stop the rest with `Hold`.
        undelivered.erase(undelivered.begin());
        // Without data there is nothing for the game to store first, so the message is removed
        // from the inbox right away.
        if (message.data.empty()) Acknowledge(message);
        onMessage(message);
    }
}

void PushMessages::Acknowledge(const Message& message) {
    // Without a number, the path below would name no message in the inbox.
    if (message.number.empty()) return;
    // If this request is lost, the message is repeated at the next start.
    CloudClient::Instance().Send(Database::Changes().Remove(inbox + '/' + message.number).request, {});
}

void PushMessages::Hold(bool holds) {
    isHeld = holds;
    // Messages queued meanwhile would otherwise wait until the inbox changes again.
    if (!holds) Later([this] { Deliver(); });
}

} // namespace services
