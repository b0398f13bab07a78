/*
 * Keeps one connection to the backend and carries requests, answers and subscriptions over it.
 * `Send` and `Listen` queue messages and connect if necessary; `EndFrame` passes the messages to
 * the link, and `Update` takes in what came back. Answers, timeouts and broken connections all
 * become replies in `arrived`, which `Update` hands to the handlers, so no handler runs inside the
 * call that made the request. Requests and listeners share one series of ids, by which a reply
 * finds its handler. After a break, open requests fail, while listeners are sent again over the
 * next connection.
 */
#include "services/cloud/CloudClient.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Loop.h"
#include "services/cloud/CloudApp.h"
#include "services/realtime/protocol/Messages.h"
#include "services/realtime/protocol/Unpacker.h"

#include <random>
#include <utility>

namespace services {
namespace {

using backend::Reply;
using engine::Time;

constexpr double shortestPause = 0.5, longestPause = 30, secondsUntilListeningAgain = 2;

Reply NoAnswer(int id, std::string why) { return {id, Failure::Unreachable, std::move(why)}; }

/// Returns whether a request needs the player's identity, which is then created if necessary. Settings, contents, the
/// time and reports don't need it.
bool NeedsPlayer(const backend::Question& question) {
    if (const auto* call = std::get_if<backend::Call>(&question)) return call->function == "/api/sendNotification";
    const auto* read = std::get_if<backend::Read>(&question);
    // Only a read of a single place can do without the player. One with more places counts as
    // needing it, whatever the places are.
    if (read == nullptr || read->places.size() != 1) return true;
    const std::string& path = read->places.front().path;
    return path != "settings" && !path.starts_with(backend::contentsFolder);
}

void CallGuarded(const CloudClient::Handler& handler, const Reply& reply) {
    // An exception from one handler mustn't keep the other replies of the frame from theirs.
    try {
        if (handler) handler(reply);
    } catch (...) {
        engine::Log::CurrentException("Handler of a cloud request");
    }
}

} // namespace

CloudClient& CloudClient::Instance() {
    static auto* client = new CloudClient; // never destroyed: its threads end with the last frame
    return *client;
}

// Runs while static objects are initialized, which puts both functions into the frame loop without
// a call from elsewhere.
const bool CloudClient::isInTheLoop = [] {
    engine::Loop::Add(engine::Loop::Phase::Messages, [] { Instance().Update(); });
    engine::Loop::Add(engine::Loop::Phase::Save, [] { Instance().EndFrame(); });
    return true;
}();

// ---------------------------------------------------------------- requests

void CloudClient::Send(backend::Question question, Handler handler, double timeoutSeconds) {
    introducesPlayer |= NeedsPlayer(question);
    Use();
    if (!isInUse) return; // the game is quitting
    if (CanSend()) {
        // The introduction and the listeners are queued first, so they go out ahead of this
        // request.
        IntroducePlayer();
        SendListeners();
        return Post(std::move(question), std::move(handler), timeoutSeconds);
    }
    // Needs no deadline, since its failure is already queued. The handler hears of it in a later
    // `Update`.
    pending[++lastId] = {std::move(handler), Steady::time_point::max()};
    arrived.push_back(NoAnswer(lastId, "No connection to the server"));
}

void CloudClient::Post(backend::Question question, Handler handler, double timeoutSeconds) {
    const int id = ++lastId;
    const auto timeout = std::chrono::duration<double>(timeoutSeconds);
    pending[id] = {std::move(handler), Steady::now() + std::chrono::duration_cast<Steady::duration>(timeout)};
    std::string message = backend::Pack({id, std::move(question)});
    // A queued introduction is enough to count as identified, even before the server has answered.
    // So `IntroducePlayer` has to set the secret before it posts.
    const bool isUnidentified = introducedSecret.empty() && accountToken.empty();
    if (message.size() <= (isUnidentified ? backend::largestUnidentifiedRequest : backend::largestRequest))
        unsent.push_back(std::move(message));
    else arrived.push_back({id, Failure::Refused, "The request is too large"});
}

int CloudClient::Listen(const std::string& path, Handler handler) {
    listeners[++lastId] = {path, std::move(handler)};
    hasUnsentListeners = true;
    // Kept here because `Use` may connect, which can post messages and raise `lastId`.
    const int listener = lastId;
    introducesPlayer = true;
    Use();
    if (!CanSend()) arrived.push_back(NoAnswer(listener, "No connection to the server"));
    return listener;
}

void CloudClient::StopListening(int listener) {
    const auto stopped = listeners.extract(listener);
    // The server only knows listeners that were sent. The message's own id has no handler, so a
    // reply to it is ignored.
    if (!stopped.empty() && stopped.mapped().isSent)
        unsent.push_back(backend::Pack({++lastId, backend::StopListening{listener}}));
}

void CloudClient::IntroducePlayerAgain() {
    introducesPlayer = true;
    // Otherwise, `IntroducePlayer` would take an unchanged secret as already sent.
    introducedSecret.clear();
    Use();
}

void CloudClient::IntroducePlayer() {
    const std::string_view secret = introducesPlayer && CloudApp::playerSecret ? CloudApp::playerSecret() : "";
    if (secret.empty() || secret == introducedSecret) return;
    introducedSecret = secret;
    Post(backend::Introduce{introducedSecret}, [this, player = realtime::UserIdOf(secret)](const Reply& reply) {
        if (reply) onIntroduced(player, reply.text);
    });
}

void CloudClient::SendListeners() {
    if (!hasUnsentListeners || Time::Real() < listenAt) return;
    hasUnsentListeners = false;
    // The message carries the listener's own id, so that later replies find it.
    for (auto& [id, listener] : listeners)
        if (!std::exchange(listener.isSent, true))
            unsent.push_back(backend::Pack({id, backend::Listen{listener.path}}));
}

void CloudClient::Flush() {
    if (!CanSend()) return;
    IntroducePlayer();
    SendListeners();
    if (!unsent.empty()) link->Send(std::exchange(unsent, {}));
}

// ---------------------------------------------------------------- the connection

void CloudClient::Use() {
    if (engine::Loop::IsQuitting()) return;
    isInUse = true;
    // Later attempts are left to `Update`, which waits for the pause to end.
    if (!link && isFirstAttempt) Connect();
}

void CloudClient::Connect() {
    link = CloudLink::Open(CloudApp::ServerAddress(), isFirstAttempt);
    IntroducePlayer();
    if (accountToken.empty()) return;
    Post(backend::SignInTo{backend::SignInTo::By::Token, accountToken},
         [this, token = accountToken](const Reply& reply) {
             // Another token may have been set in the meantime, and the refusal of the old one
             // mustn't remove it.
             if (reply.failure == Failure::Refused && token == accountToken) SignedOut();
         });
}

void CloudClient::Break(const std::string& why) {
    if (isOpen || isFirstAttempt) engine::Log::Info("No connection to the cloud: {}", why);
    // Only a connection that has lasted resets the pause. So a server that cuts the game off immediately isn't
    // contacted twice a second.
    const bool hasLasted = isOpen && Time::Real() - openedAt > longestPause;
    // If a connection didn't last, a pause of 4 seconds becomes 8, and the next attempt follows
    // after 4 to 8 seconds. If it was open for more than 30 seconds, the next attempt follows
    // after 0.25 to 0.5.
    pauseSeconds = hasLasted ? shortestPause : std::clamp(pauseSeconds * 2, shortestPause, longestPause);
    std::random_device chance; // so that players don't all reconnect to a restarted server at once
    connectAt = Time::Real() + pauseSeconds * std::uniform_real_distribution(0.5, 1.0)(chance);

    link.reset();
    isOpen = isFirstAttempt = false;
    unsent.clear();
    introducedSecret.clear();
    // The requests stay in `pending` until `Dispatch` takes them out. A real answer that has
    // already arrived is ahead in the queue and wins.
    for (const auto& [id, request] : pending) arrived.push_back(NoAnswer(id, "The connection to the server was lost"));
    for (auto& [id, listener] : listeners) {
        listener.isSent = false;
        hasUnsentListeners = true;
        arrived.push_back(NoAnswer(id, "The connection to the server was lost"));
    }
}

void CloudClient::Reconnect() {
    if (link) Break("reconnecting");
    // Must follow `Break`, which sets a pause and ends the first attempt.
    connectAt = 0;
    isFirstAttempt = true;
}

void CloudClient::StopLocalBackend() {
    if (!link || !CloudApp::IsLocalOnly()) return;
    WaitForAnswers();
    // Queues the last answers before `Reconnect` queues failures for the same requests.
    TakeNews();
    Reconnect();
}

void CloudClient::SignedOut() {
    // Cleared before the event, so that a new token set by one of its handlers stays.
    accountToken.clear();
    onSignedOut();
}

// ---------------------------------------------------------------- each frame

void CloudClient::TakeNews() {
    CloudLink::News news = link->Receive();
    hasReachedServer |= news.wasAccepted || news.wasOpened; // the backend inside the game never sets `wasAccepted`
    if (news.wasOpened) {
        isOpen = isNewlyOpen = true;
        openedAt = Time::Real();
    }
    try {
        for (const std::string& message : news.messages) arrived.push_back(backend::UnpackReply(message));
    } catch (const realtime::BadMessage& bad) {
        // Messages before the invalid one stay queued; the rest are lost with the connection.
        news.end = std::string("invalid message from the server: ") + bad.what();
    }
    if (news.end) Break(*news.end);
}

void CloudClient::Update() {
    if (!isInUse) return;
    if (link) TakeNews();
    else if (Time::Real() >= connectAt) Connect();
    // Comes after `TakeNews`, so an answer that arrives in the same frame as its deadline still
    // wins.
    if (!pending.empty()) {
        const Steady::time_point now = Steady::now();
        for (const auto& [id, request] : pending)
            if (now >= request.deadline) arrived.push_back(NoAnswer(id, "The server didn't answer in time"));
    }
    // The queue is emptied before the handlers run, because they may add replies to it. Those wait
    // for the next `Update`.
    for (const Reply& reply : std::exchange(arrived, {})) Dispatch(reply);
    if (std::exchange(isNewlyOpen, false) && isOpen) CloudApp::Instance().onConnected();
}

void CloudClient::Dispatch(const Reply& reply) {
    if (reply.id == Reply::signedOut) return SignedOut();
    // The request is taken out before its handler runs, so it is answered only once. A second
    // reply finds neither a request nor a listener and is dropped.
    if (const auto request = pending.extract(reply.id)) CallGuarded(request.mapped().handler, reply);
    else NotifyListener(reply);
}

void CloudClient::NotifyListener(const Reply& reply) {
    const auto found = listeners.find(reply.id);
    if (found == listeners.end() || (reply && reply.found.empty())) return;
    Listener& listener = found->second;
    const Handler handler = listener.handler; // copied, because the handler may stop listening
    if (reply) {
        const bool knewOfBreak = std::exchange(listener.knowsOfBreak, false);
        const std::string& value = reply.found.front().value;
        // An unchanged value is only passed on after a reported break. If `x`, two lost
        // connections and `x` again arrive, the handler hears `x`, one failure and `x`.
        if (std::exchange(listener.heard, value) == value && !knewOfBreak) return;
    } else if (reply.failure == Failure::Refused) {
        // A refusal is final: the listener is gone and won't be sent again after a reconnect.
        listeners.erase(found);
    } else {
        if (reply.failure == Failure::TooOften) {
            listener.isSent = false;
            hasUnsentListeners = true;
            listenAt = Time::Real() + secondsUntilListeningAgain;
        }
        if (std::exchange(listener.knowsOfBreak, true)) return;
    }
    CallGuarded(handler, reply);
}

/// Sends all requests of a frame together at its end.
void CloudClient::EndFrame() {
    if (!isInUse) return;
    // Comes before the check for quitting, so the last frame's messages still reach the link.
    // Handlers that are waiting then are dropped without a call.
    Flush();
    if (!engine::Loop::IsQuitting()) return;
    link.reset();
    pending.clear();
    arrived.clear();
    listeners.clear();
    unsent.clear();
    introducedSecret.clear();
    accountToken.clear();
    isInUse = isOpen = introducesPlayer = false;
    isFirstAttempt = true;
}

void CloudClient::WaitForAnswers() {
    if (!link) return;
    Flush();
    const auto isUnheard = [](const auto& each) { return !each.second.heard; };
    // Something is still awaited if the connection isn't open, a request has no answer or a
    // listener has heard no value yet.
    link->Wait(!isOpen || !pending.empty() || std::ranges::any_of(listeners, isUnheard));
}

} // namespace services
