/*
 * Connects to a server over TLS on a detached thread. The thread runs the worker's `io_context`,
 * and the game hands it work by posting functions, so the connection's own fields need no lock.
 * What the game reads back passes through `news`, under the mutex. `Connect` leads to `Begin`, and
 * the first message to arrive marks the connection as open. Meanwhile, `Tick` looks for silence
 * about once a second, and `End` stops the loop for good.
 */
#include "services/cloud/ServerLink.h"

#include "services/backend/protocol/Messages.h"
#include "services/realtime/protocol/ServerAddress.h"
#include "services/realtime/protocol/TlsChannel.h"

#include <asio/connect.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <condition_variable>
#include <thread>
#include <utility>

namespace services {

using namespace std::chrono_literals;

/// Everything that the thread uses. It may outlive the link, because a name lookup can't be cancelled.
struct ServerLink::Worker {
    using Steady = std::chrono::steady_clock;
    static constexpr auto firstSignTimeout = 2s, connectTimeout = 8s, betweenPings = 10s, silenceTimeout = 25s;
    static constexpr auto closeTimeout = 300ms;
    static constexpr std::size_t maxUnread = 4 * backend::largestAnswer;

    Worker(const std::string& address, bool isWaitedFor) : address(address), isWaitedFor(isWaitedFor) {}

    void Run() {
        try {
            if (address.fingerprint.empty()) tls.set_default_verify_paths();
            Connect();
            // Starts the timer, which renews itself and so keeps `run` from returning for lack of
            // work until the loop is stopped.
            Tick();
            // Exceptions thrown by the functions that the loop calls come out here too, and end
            // the connection.
            io.run();
        } catch (const std::exception& error) {
            End(error.what());
        }
    }

    void Connect() {
        resolver.async_resolve(address.host, address.port, [this](asio::error_code error, const auto& found) {
            if (error) return End(error.message());
            asio::async_connect(socket, found, [this](asio::error_code error, const auto&) {
                if (error) End(error.message());
                else Begin();
            });
        });
    }

    void Begin() {
        {
            const std::lock_guard lock(mutex);
            news.wasAccepted = true;
        }
        channel = std::make_shared<realtime::TlsChannel>(std::move(socket), tls);
        channel->longestMessage = backend::largestAnswer;
        channel->maxUnsent = 4 * backend::largestRequest;
        channel->onMessage = [this](std::string_view message) { Take(message); };
        channel->onClosed = [this](const std::string& why) {
            End(channel->HasMetWrongServer() ? "another server answers at this address, check its fingerprint" : why);
        };
        channel->StartAsClient(address.host, address.fingerprint, backend::serviceName);
        Ping(); // its reply shows that the connection is open
        // Now that there is a channel, `Send` passes these on instead of queuing them again. They
        // keep their order, and follow the ping.
        Send(std::exchange(early, {}));
    }

    void Ping() {
        pingedAt = Steady::now();
        channel->Send(backend::Pack({backend::Reply::pong, backend::Ping()}));
    }

    void Send(const std::vector<std::string>& messages) {
        if (!channel) early.insert(early.end(), messages.begin(), messages.end());
        else
            for (const std::string& message : messages) channel->Send(message);
    }

    void Take(std::string_view message) {
        heardAt = Steady::now();
        std::unique_lock lock(mutex);
        // Any message opens the connection, even the reply to a ping. `wasOpened` is set just for
        // the first one, and `|=` keeps it set until the game collects the news.
        news.wasOpened |= !std::exchange(isOpen, true);
        if (message != pong) {
            news.messages.emplace_back(message);
            unreadBytes += message.size();
        }
        changed.notify_all();
        if (unreadBytes > maxUnread) channel->Close("the game isn't reading its messages");
    }

    void Tick() {
        const Steady::time_point now = Steady::now();
        const std::size_t arrived = channel ? channel->ArrivedBytes() : 0;
        // A large message takes a while to arrive in full, and `Take` isn't called before that.
        // Growth between two ticks therefore counts as a sign of life: from 0 to 4000 bytes renews
        // `heardAt`, but staying at 4000 doesn't.
        if (std::exchange(arrivedBefore, arrived) < arrived) heardAt = now;
        // Without a channel, a link that the game waits for has 2 seconds, and any other 8. With a
        // channel that isn't open yet, both have 8, still counted from the start unless data
        // arrives. Once open, the limit is 25 seconds of silence.
        const auto timeout = isOpen ? silenceTimeout : channel || !isWaitedFor ? connectTimeout : firstSignTimeout;
        if (now - heardAt >= timeout) return End("the server doesn't respond");
        // With ticks a second apart, pings go out roughly every 11 seconds, so about two stay
        // unanswered before the silence ends the connection.
        if (isOpen && now - pingedAt > betweenPings) Ping();
        timer.expires_after(1s);
        timer.async_wait([this](asio::error_code) { Tick(); });
    }

    void End(const std::string& why) {
        if (channel) channel->Close(why);
        io.stop();
        const std::lock_guard lock(mutex);
        // Keeps the first reason. `hasEnded` stays true after the news was collected, so the end
        // is reported once.
        if (!std::exchange(hasEnded, true)) news.end = why;
        changed.notify_all();
    }

    void Finish() {
        if (isOpen) channel->Finish();
        else End("cancelled");
    }

    const realtime::ServerAddress address;
    const bool isWaitedFor;
    // A ping carries the same id, so `Take` recognizes its reply by comparing bytes, without
    // unpacking it.
    const std::string pong = backend::Pack(backend::Reply{backend::Reply::pong});
    asio::io_context io{1};
    asio::ssl::context tls{asio::ssl::context::tls_client};
    asio::ip::tcp::resolver resolver{io};
    asio::ip::tcp::socket socket{io};
    asio::steady_timer timer{io};
    std::shared_ptr<realtime::TlsChannel> channel;
    std::vector<std::string> early; ///< Messages that wait until there is a channel.
    Steady::time_point heardAt = Steady::now(), pingedAt;
    std::size_t arrivedBefore = 0; ///< The size of an incomplete message at the last tick.
    bool isOpen = false;

    std::mutex mutex; // guards the fields below, which the game reads
    std::condition_variable changed;
    News news;
    // Starts again from zero at each `Receive`, so it measures what the game has left lying, not
    // the total traffic.
    std::size_t unreadBytes = 0;
    bool hasEnded = false;
};

ServerLink::ServerLink(const std::string& address, bool isWaitedFor)
    : worker(std::make_shared<Worker>(address, isWaitedFor)) {
    // The thread holds its own share of the worker, so nobody has to join it, and the last holder
    // frees the worker.
    std::thread([worker = worker] { worker->Run(); }).detach();
}

ServerLink::~ServerLink() {
    // A plain pointer is enough, as the function lies in the worker's own `io_context`. A shared
    // one would make the worker keep itself alive if the loop had stopped before running it.
    asio::post(worker->io, [worker = worker.get()] { worker->Finish(); });
    std::unique_lock lock(worker->mutex);
    // Returns at once if the connection has already ended. Otherwise, the game is held up for at
    // most about 300 ms, and then the loop is stopped with whatever is still unsent.
    if (!worker->changed.wait_for(lock, Worker::closeTimeout, [this] { return worker->hasEnded; })) worker->io.stop();
}

void ServerLink::Send(std::vector<std::string> messages) {
    asio::post(worker->io, [worker = worker.get(), messages = std::move(messages)] { worker->Send(messages); });
}

CloudLink::News ServerLink::Receive() {
    const std::lock_guard lock(worker->mutex);
    worker->unreadBytes = 0;
    return std::exchange(worker->news, {});
}

void ServerLink::Wait(bool expectsNews) {
    if (!expectsNews) return;
    std::unique_lock lock(worker->mutex);
    const News& news = worker->news;
    // The condition is checked before waiting, so news that is already there returns at once.
    // `wasAccepted` alone doesn't count.
    worker->changed.wait_for(lock, 20ms, [&] { return news.wasOpened || news.end || !news.messages.empty(); });
}

} // namespace services
