/*
 * Runs a connection on a thread of its own, so that connecting and transferring don't hold up the
 * game. What the game flushes is posted to the worker's `io` and passes through `twin` to the TLS
 * channels. What arrives passes through `twin` to `Take`, which queues it for `Receive`. Apart
 * from `io` and `ended`, the two threads share only the fields under `mutex`. The first failure
 * stops `io`, which ends the thread.
 */
#include "services/realtime/ServerConnection.h"

#include "services/realtime/protocol/Heartbeat.h"
#include "services/realtime/protocol/Messages.h"
#include "services/realtime/protocol/ServerAddress.h"
#include "services/realtime/protocol/TlsChannel.h"
#include "services/realtime/protocol/TwinLine.h"

#include <asio/connect.hpp>
#include <asio/io_context.hpp>
#include <asio/post.hpp>
#include <asio/steady_timer.hpp>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

namespace services::realtime {
namespace {

using namespace std::chrono_literals;
using asio::ip::tcp;

constexpr std::size_t maxUnreadBytes = 8 * 1024 * 1024; // enough for minutes of a match while the game isn't reading
constexpr auto closeTimeout = 300ms;

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

} // namespace

/// Everything that the thread uses. It may outlive the connection, because a name lookup can't be cancelled.
struct ServerConnection::Worker {
    // The hello is the first of the early messages, so it goes out before anything the game
    // flushes while connecting.
    Worker(const std::string& address, std::string hello) : address(address), early{std::move(hello)} {}

    void Run() {
        try {
            if (address.fingerprint.empty()) tls.set_default_verify_paths();
            Connect();
            Tick();
            // Also throws what a handler throws. The timer of `Tick` keeps this from running out
            // of work, so it lasts until `io` is stopped.
            io.run();
        } catch (const std::exception& error) {
            Fail(error.what());
        }
        ended.set_value();
    }

    void Connect() {
        resolver.async_resolve(address.host, address.port, [this](asio::error_code error, const auto& found) {
            if (error) return Fail(error.message());
            asio::async_connect(socket, found, [this](asio::error_code error, const tcp::endpoint& reached) {
                if (error) return Fail(error.message());
                // The spare line connects to this same endpoint, even if the host's name has
                // several.
                server = reached;
                Begin();
            });
        });
    }

    void Begin() {
        channel = Start(Line::Main, std::move(socket));
        Send(std::exchange(early, {}));
    }

    /// Opens the spare line. If that fails, or the line breaks, the main line is enough.
    void OpenSpareLine(std::string_view offer) {
        if (spare) std::exchange(spare, nullptr)->Close("replaced by a new one");
        spareSocket = tcp::socket(io); // cancels a pending attempt
        spareSocket.async_connect(server, [this, offer = std::string(offer)](asio::error_code error) {
            if (error) return;
            spare = Start(Line::Spare, std::move(spareSocket));
            spare->Send(offer);
        });
    }

    std::shared_ptr<TlsChannel> Start(Line line, tcp::socket connected) {
        const auto started = std::make_shared<TlsChannel>(std::move(connected), tls);
        started->onMessage = [this, line](std::string_view bytes) {
            twin.Receive(line, bytes, [this](std::string_view message) { Take(message); });
        };
        started->onClosed = [this, line](const std::string& why) {
            // Losing the spare line isn't a failure, but losing the main line ends the connection.
            if (line == Line::Main) Fail(channel->HasMetWrongServer() ? wrongServer : why);
        };
        started->StartAsClient(address.host, address.fingerprint, serviceName);
        return started;
    }

    void Write(Line line, std::string_view bytes) const {
        // Bytes for a line that isn't open are dropped here.
        if (const auto& chosen = line == Line::Main ? channel : spare) chosen->Send(bytes);
    }

    void Send(const std::vector<std::string>& messages) {
        for (const std::string& message : messages) {
            if (channel) twin.Send(message);
            else early.push_back(message);
        }
    }

    void Take(std::string_view message) {
        if (Is<SpareLine>(message)) return OpenSpareLine(message);
        const std::lock_guard lock(mutex);
        isAnswered = true;
        if (heartbeat.Hear(message, Now())) return;
        unreadBytes += message.size();
        // The limit is 8,388,608 bytes. With 8,388,000 unread, a message of 1,000 makes 8,389,000,
        // so it is dropped and the connection closes. Messages already queued can still be read.
        if (unreadBytes > maxUnreadBytes) channel->Close("the game isn't reading its messages");
        else received.emplace_back(message);
    }

    // Checks for silence and due pings, then schedules itself again. It runs from the start, and
    // the heartbeat counts silence from the worker's creation, so this also limits how long
    // connecting may take.
    void Tick() {
        std::unique_lock lock(mutex);
        const bool isSilent = heartbeat.IsSilent(Now());
        // Pings only start after the handshake, which isn't part of the round trip.
        const auto ping = isAnswered ? heartbeat.Beat(Now()) : std::nullopt;
        // `Fail` locks the same mutex, which isn't recursive, so calling it with the lock held
        // would hang.
        lock.unlock();
        if (isSilent) return Fail("the server doesn't respond");
        if (ping) twin.Send(*ping);
        timer.expires_after(100ms);
        timer.async_wait([this](asio::error_code) { Tick(); });
    }

    void Fail(const std::string& why) {
        const std::lock_guard lock(mutex);
        // Only the first cause is kept, because closing the lines can bring further ones.
        if (!failure) failure = why;
        if (channel) channel->Close(why);
        if (spare) spare->Close(why);
        io.stop();
    }

    // Once the service has answered, there must be a channel, which gets the chance to send what
    // is left. Before that, everything stops at once.
    void Finish() {
        if (isAnswered) channel->Finish();
        else Fail("cancelled");
    }

    const ServerAddress address;
    // Declared before the resolver, sockets and timer, which use it and so must be destroyed
    // first.
    asio::io_context io{1};
    asio::ssl::context tls{asio::ssl::context::tls_client};
    tcp::resolver resolver{io};
    tcp::endpoint server;
    tcp::socket socket{io}, spareSocket{io};
    asio::steady_timer timer{io};
    std::shared_ptr<TlsChannel> channel, spare;
    TwinLine twin{[this](Line line, std::string_view bytes) { Write(line, bytes); }};
    std::vector<std::string> early; ///< Messages that wait until there is a channel.
    bool isAnswered = false;
    std::promise<void> ended;

    std::mutex mutex; // guards the fields below, which the game reads
    Heartbeat heartbeat{Now()};
    std::deque<std::string> received;
    std::size_t unreadBytes = 0;
    std::optional<std::string> failure;
};

ServerConnection::ServerConnection(const std::string& address, std::string hello)
    : worker(std::make_shared<Worker>(address, std::move(hello))) {
    // The thread's copy of the pointer keeps the worker alive until `Run` returns, so handlers can
    // capture a plain `this`.
    std::thread([worker = worker] { worker->Run(); }).detach();
}

ServerConnection::~ServerConnection() {
    // Handlers run in the order they were posted, so flushed messages are handed over before
    // `Finish`. The pointer is a plain one because a shared one, stored inside the worker's own
    // `io`, could keep the worker alive forever.
    asio::post(worker->io, [worker = worker.get()] { worker->Finish(); });
    // Blocks the caller for 300 ms at most. After that, the thread is told to stop but not waited
    // for.
    if (worker->ended.get_future().wait_for(closeTimeout) != std::future_status::ready) worker->io.stop();
}

void ServerConnection::Flush() {
    if (unsent.empty()) return;
    asio::post(worker->io, [worker = worker.get(), messages = std::exchange(unsent, {})] { worker->Send(messages); });
}

std::optional<std::string> ServerConnection::Receive() {
    const std::lock_guard lock(worker->mutex);
    if (worker->received.empty()) return std::nullopt;
    std::string message = std::move(worker->received.front());
    worker->received.pop_front();
    // Counts the moved message, since the string left in the queue no longer has a reliable size.
    worker->unreadBytes -= message.size();
    return message;
}

// Holds the failure back until the queue is empty, so that the game first handles everything that
// arrived before the end.
std::optional<std::string> ServerConnection::Failure() const {
    const std::lock_guard lock(worker->mutex);
    return worker->received.empty() ? worker->failure : std::nullopt;
}

int ServerConnection::RoundTripMs() const {
    const std::lock_guard lock(worker->mutex);
    return worker->heartbeat.RoundTripMs();
}

// Can jump slightly, even backwards, when a new ping reply changes the heartbeat's offset.
double ServerConnection::ServerTime() const {
    const std::lock_guard lock(worker->mutex);
    return worker->heartbeat.ServerTime(Now());
}

} // namespace services::realtime
