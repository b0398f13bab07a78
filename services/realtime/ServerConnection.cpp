#include "services/realtime/ServerConnection.h"

#include "services/realtime/protocol/Heartbeat.h"
#include "services/realtime/protocol/TlsChannel.h"
#include "services/realtime/protocol/Unpacker.h"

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

constexpr std::size_t maxUnreadBytes = 8 * 1024 * 1024; // minutes of a match that nobody looks at
constexpr auto lastWords = 300ms;

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

struct Address {
    std::string host, port, fingerprint;

    explicit Address(std::string text) {
        if (const auto mark = text.find('#'); mark != text.npos) {
            fingerprint = text.substr(mark + 1);
            text.resize(mark);
        }
        const auto colon = text.rfind(':');
        host = text.substr(0, colon);
        if (colon != text.npos) port = text.substr(colon + 1);
        if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
    }
};

} // namespace

/// All that the thread works with. It may outlive the connection: a name lookup can't be broken off.
struct ServerConnection::Worker {
    Worker(const std::string& address, std::string hello) : address(address), early{std::move(hello)} {}

    void Run() {
        try {
            SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_3_VERSION);
            if (address.fingerprint.empty()) tls.set_default_verify_paths();
            Connect();
            Tick();
            io.run();
        } catch (const std::exception& error) {
            Fail(error.what());
        }
        ended.set_value();
    }

    void Connect() {
        resolver.async_resolve(address.host, address.port, [this](asio::error_code error, const auto& found) {
            if (error) return Fail(error.message());
            asio::async_connect(socket, found, [this](asio::error_code error, const auto&) {
                if (error) Fail(error.message());
                else Begin();
            });
        });
    }

    void Begin() {
        channel = std::make_shared<TlsChannel>(std::move(socket), tls);
        channel->onMessage = [this](std::string_view message) { Take(message); };
        channel->onClosed = [this](const std::string& why) { Fail(why); };
        channel->StartAsClient(address.host, address.fingerprint);
        Send(std::exchange(early, {}));
    }

    void Send(const std::vector<std::string>& messages) {
        for (const std::string& message : messages) {
            if (channel) channel->Send(message);
            else early.push_back(message);
        }
    }

    void Take(std::string_view message) {
        const std::lock_guard lock(mutex);
        isAnswered = true;
        if (heartbeat.Hear(message, Now())) return;
        unreadBytes += message.size();
        if (unreadBytes > maxUnreadBytes) channel->Close("the game doesn't read");
        else received.emplace_back(message);
    }

    void Tick() {
        std::unique_lock lock(mutex);
        const bool isSilent = heartbeat.IsSilent(Now());
        const auto ping = isAnswered ? heartbeat.Beat(Now()) : std::nullopt; // the handshake is no part of the way
        lock.unlock();
        if (isSilent) return Fail("the server is silent");
        if (ping) channel->Send(*ping);
        timer.expires_after(100ms);
        timer.async_wait([this](asio::error_code) { Tick(); });
    }

    void Fail(const std::string& why) {
        const std::lock_guard lock(mutex);
        if (!failure) failure = why;
        if (channel) channel->Close(why);
        io.stop();
    }

    void Finish() {
        if (isAnswered) channel->Finish();
        else Fail("given up");
    }

    const Address address;
    asio::io_context io{1};
    asio::ssl::context tls{asio::ssl::context::tls_client};
    tcp::resolver resolver{io};
    tcp::socket socket{io};
    asio::steady_timer timer{io};
    std::shared_ptr<TlsChannel> channel;
    std::vector<std::string> early; ///< Sent before there was a channel.
    bool isAnswered = false;
    std::promise<void> ended;

    std::mutex mutex; // for the rest, which the game reads
    Heartbeat heartbeat{Now()};
    std::deque<std::string> received;
    std::size_t unreadBytes = 0;
    std::optional<std::string> failure;
};

ServerConnection::ServerConnection(const std::string& address, std::string hello)
    : worker(std::make_shared<Worker>(address, std::move(hello))) {
    std::thread([worker = worker] { worker->Run(); }).detach();
}

ServerConnection::~ServerConnection() {
    asio::post(worker->io, [worker = worker.get()] { worker->Finish(); });
    if (worker->ended.get_future().wait_for(lastWords) != std::future_status::ready) worker->io.stop();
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
    worker->unreadBytes -= message.size();
    return message;
}

std::optional<std::string> ServerConnection::Failure() const {
    const std::lock_guard lock(worker->mutex);
    return worker->received.empty() ? worker->failure : std::nullopt;
}

int ServerConnection::RoundTripMs() const {
    const std::lock_guard lock(worker->mutex);
    return worker->heartbeat.RoundTripMs();
}

double ServerConnection::ServerTime() const {
    const std::lock_guard lock(worker->mutex);
    return worker->heartbeat.ServerTime(Now());
}

} // namespace services::realtime
