#pragma once

#include "engine/core/Event.h"
#include "services/backend/protocol/Messages.h"
#include "services/cloud/CloudLink.h"

#include <chrono>
#include <map>

namespace services {

/// The game's only connection to the cloud, shared by all of its services. It opens with the first request, and
/// identifies each new player. After an interruption it reconnects, signs in and listens again by itself.
class CloudClient {
public:
    static CloudClient& Instance();

    using Handler = std::function<void(const backend::Reply&)>;
    static constexpr double defaultTimeoutSeconds = 10;

    /// Sends a request. Calls the handler once, unless the game quits first, and never inside this call. Requests wait
    /// for the first attempt to connect. After that, they fail immediately while there is no connection. No request is
    /// ever sent twice.
    void Send(backend::Question question, Handler handler, double timeoutSeconds = defaultTimeoutSeconds);

    /// Calls the handler with the current value, again whenever it has changed, and with one failure whenever the
    /// connection is lost. Ends after a refusal.
    int Listen(const std::string& path, Handler handler);
    void StopListening(int listener);

    /// Identifies the player even if no request needs it. Waits for the player's record if it isn't loaded yet.
    void IntroducePlayerAgain();
    /// Raised whenever the backend has identified the player, with the handle by which others can notify them.
    engine::Event<const std::string& /*player*/, const std::string& /*handle*/> onIntroduced;

    /// Sets the token with which new connections sign in. Doesn't sign in the current one.
    void KeepSignedInBy(std::string token) { accountToken = std::move(token); }
    /// Raised when the backend signs this device out, e.g. because the account was deleted on another machine.
    engine::Event<> onSignedOut;

    bool IsConnected() const { return isOpen; }
    bool HasReachedServer() const { return hasReachedServer; }

    /// For tests, between frames. See `CloudLink::Wait`.
    void WaitForAnswers();
    /// Closes the connection. The next frame opens a new one.
    void Reconnect();
    /// Makes the backend inside the game finish its work and end its threads. Call this before the process forks.
    void StopLocalBackend();

private:
    using Steady = std::chrono::steady_clock;
    struct Pending {
        Handler handler;
        Steady::time_point deadline;
    };
    struct Listener {
        std::string path;
        Handler handler;
        bool isSent = false, knowsOfBreak = false;
        std::optional<std::string> heard; ///< The last value, or "" if there is none. Unset before the first reply.
    };

    CloudClient() = default;
    static const bool isInTheLoop;
    void Update();
    void EndFrame();

    void Use();
    void Connect();
    bool CanSend() const { return link && (isOpen || isFirstAttempt); }
    void Post(backend::Question question, Handler handler, double timeoutSeconds = defaultTimeoutSeconds);
    void IntroducePlayer();
    void SendListeners();
    void Flush();

    void TakeNews();
    void Dispatch(const backend::Reply& reply);
    void NotifyListener(const backend::Reply& reply);
    void Break(const std::string& why);
    void SignedOut();

    std::unique_ptr<CloudLink> link;
    bool isInUse = false, isOpen = false, isNewlyOpen = false, isFirstAttempt = true, introducesPlayer = false;
    bool hasReachedServer = false;
    double connectAt = 0, openedAt = 0, pauseSeconds = 0, listenAt = 0;

    int lastId = 0;
    std::vector<std::string> unsent;
    std::vector<backend::Reply> arrived; ///< Passed to the handlers by `Update`.
    std::map<int, Pending> pending;
    std::map<int, Listener> listeners;
    bool hasUnsentListeners = false;

    std::string introducedSecret, accountToken;
};

} // namespace services
