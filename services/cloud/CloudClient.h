#pragma once

#include "engine/core/Event.h"
#include "services/backend/protocol/Messages.h"
#include "services/cloud/CloudLink.h"

#include <chrono>
#include <map>

namespace services {

/// The game's one connection to the cloud, which all of its services share. It opens with the first request, names the
/// player whenever he changes, and after a break reconnects, signs in and listens again by itself.
class CloudClient {
public:
    static CloudClient& Instance();

    using Handler = std::function<void(const backend::Reply&)>;
    static constexpr double defaultTimeoutSeconds = 10;

    /// The handler is called once, in a later frame. A request waits for the first attempt to connect; after that it
    /// fails at once while there is no connection. None is ever sent twice.
    void Send(backend::Question question, Handler handler, double patienceSeconds = defaultTimeoutSeconds);

    /// The handler hears the present value and each change, and a failure once for each time that the connection is
    /// away. A refusal is the last that it hears.
    int Listen(const std::string& path, Handler handler);
    void StopListening(int listener);

    /// Now, or as soon as there is one, and not only when a request needs it.
    void IntroducePlayerAgain();
    /// With the handle by which others notify him, each time that the backend has taken his name.
    engine::Event<const std::string& /*player*/, const std::string& /*handle*/> onIntroduced;

    /// The token by which a new connection signs in. The present one is signed in by it already.
    void KeepSignedInBy(std::string token) { accountToken = std::move(token); }
    /// By the backend: the account was deleted on another machine.
    engine::Event<> onSignedOut;

    bool IsConnected() const { return isOpen; }

    /// For tests, between frames: see `CloudLink::Wait`.
    void WaitForAnswers();
    /// As if it broke, but the next frame connects again.
    void Reconnect();
    /// For a process that is about to fork: the backend inside the game finishes its work, and its threads end.
    void RestLocalBackend();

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
        std::optional<std::string> heard; ///< Empty for "nothing is there".
    };

    CloudClient() = default;
    static const bool isInTheLoop;
    void Update();
    void EndFrame();

    void Use();
    void Connect();
    bool CanSend() const { return link && (isOpen || isFirstAttempt); }
    void Post(backend::Question question, Handler handler, double patienceSeconds = defaultTimeoutSeconds);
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
    double connectAt = 0, openedAt = 0, pauseSeconds = 0, listenAt = 0;

    int lastId = 0;
    std::vector<std::string> unsent;
    std::vector<backend::Reply> arrived; ///< Handlers hear them when the next frame begins.
    std::map<int, Pending> pending;
    std::map<int, Listener> listeners;
    bool hasUnsentListeners = false;

    std::string introducedSecret, accountToken;
};

} // namespace services
