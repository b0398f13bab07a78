#pragma once

#include "server/Certificate.h"
#include "server/ConnectionLimits.h"
#include "server/CutOffLog.h"
#include "services/realtime/protocol/TlsChannel.h"

#include <asio/steady_timer.hpp>
#include <thread>

namespace server {

/// The server's only port. On its own thread, it accepts connections within the limits, and performs their handshakes,
/// with addresses taking turns. It passes each connection to the service that the client has asked for, on that
/// service's thread. So all services share the same limits, and no handshake delays a match.
///
///     router.Route("korvane-rooms", rooms.scheduler, std::bind_front(&RoomServer::Welcome, &rooms));
///     router.Open();
///
/// Destroy it before the services that it routes to.
class ConnectionRouter {
public:
    /// Takes over a connection: sets the channel's callbacks and keeps the channel, which starts afterwards. From then
    /// on, the service must cut off silent clients.
    using Welcome = std::function<void(std::shared_ptr<services::realtime::TlsChannel> channel, AddressId from)>;

    /// Long enough for a slow mobile connection.
    static constexpr double handshakeTimeoutSeconds = 15;

    /// Opens the port, but accepts no connections before `Open`. Throws if the port can't be opened.
    ConnectionRouter(const asio::ip::tcp::endpoint& endpoint, const Certificate& certificate,
                     ConnectionLimits::Bounds bounds, CutOffLog::Write log);
    ~ConnectionRouter();

    /// Adds a service. Call this before `Open`. Clients name the service in their handshake, or get the first one.
    void Route(std::string service, services::realtime::FairScheduler& scheduler, Welcome welcome);
    void Open();

    unsigned short Port() const { return port; }

private:
    struct LimitsAndLog;
    class Admission;
    struct Opening;
    struct Service {
        std::string name;
        services::realtime::FairScheduler& scheduler;
        Welcome welcome;
    };

    void Accept();
    void Admit(asio::ip::tcp::socket socket, asio::ip::address address);
    void Await(std::shared_ptr<Opening> opening, asio::socket_base::wait_type event);
    void Handshake(const std::shared_ptr<Opening>& opening);
    void HandOver(Opening& opening);
    void Drop(Opening& opening);
    void Tick();

    const std::shared_ptr<LimitsAndLog> limitsAndLog; ///< Shared, because connections outlive the router.
    std::vector<Service> routes;
    std::string serviceNames; ///< The names of all services, in the format that the TLS handshake needs.

    asio::io_context io{1};
    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::ip::tcp::acceptor acceptor;
    const unsigned short port;
    asio::steady_timer timer{io};
    services::realtime::FairScheduler handshakes{io};
    std::map<std::uint64_t, std::shared_ptr<Opening>> openings; ///< Oldest first.
    std::uint64_t lastOpening = 0;
    bool isAccepting = false;
    std::jthread thread;
};

} // namespace server
