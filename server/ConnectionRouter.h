#pragma once

#include "server/Certificate.h"
#include "server/ConnectionLimits.h"
#include "server/CutOffLog.h"
#include "services/realtime/protocol/TlsChannel.h"

#include <asio/steady_timer.hpp>
#include <thread>

namespace server {

/// The server's one port. On a thread of its own it accepts connections as far as the limits allow, shakes hands with
/// one address after the other, and hands each connection to the service that it has asked for, on that one's thread.
/// So all services share one set of limits, and no handshake holds up a match.
///
///     router.Route("korvane-rooms", rooms.scheduler, std::bind_front(&RoomServer::Welcome, &rooms));
///     router.Open();
///
/// It must end before the services that it routes to.
class ConnectionRouter {
public:
    /// Sets the channel's callbacks and keeps it. The channel starts afterwards; from here on the service must cut off
    /// who stays silent.
    using Welcome = std::function<void(std::shared_ptr<services::realtime::TlsChannel> channel, AddressId from)>;

    static constexpr double handshakeTimeoutSeconds = 15; ///< At a round trip of 2 s it takes more than 5.

    /// Listens at once. Throws when it can't.
    ConnectionRouter(const asio::ip::tcp::endpoint& endpoint, const Certificate& certificate,
                     ConnectionLimits::Bounds bounds, CutOffLog::Write log);
    ~ConnectionRouter();

    /// Before `Open`. A client names the service in its handshake; one that names none gets the first.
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

    const std::shared_ptr<LimitsAndLog> limitsAndLog; ///< Connections outlive the gate.
    std::vector<Service> routes;
    std::string serviceNames; ///< As a handshake lists them.

    asio::io_context io{1};
    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::ip::tcp::acceptor acceptor;
    const unsigned short port;
    asio::steady_timer timer{io};
    services::realtime::FairScheduler handshakes{io};
    std::map<std::uint64_t, std::shared_ptr<Opening>> openings; ///< The oldest first.
    std::uint64_t lastOpening = 0;
    bool isAccepting = false;
    std::jthread thread;
};

} // namespace server
