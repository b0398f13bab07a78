/*
 * Takes each connection through accepting, a TLS handshake and the transfer to its service.
 * `Accept` finds new sockets, `Admit` takes a place for each, and `Await` and `Handshake`
 * alternate until the handshake ends. `HandOver` then moves the socket and the session to the
 * service's thread, and `Drop` removes the `Opening`, whether or not that worked. After `Open`,
 * the steps before the transfer run on the router's one thread, so the openings need no lock.
 */
#include "server/ConnectionRouter.h"

#include "server/Uptime.h"

#include <asio/post.hpp>
#include <unistd.h>

namespace server {

using asio::ip::tcp;
using services::realtime::TlsChannel;
using services::realtime::TlsSession;
using services::realtime::FairScheduler;

/// The maximum number of connections to accept before handshakes continue. It is high because addresses don't take
/// turns in the system's backlog.
static constexpr int acceptsAtAStretch = 256;
static constexpr std::chrono::milliseconds routerTick{250};

struct ConnectionRouter::LimitsAndLog {
    LimitsAndLog(ConnectionLimits::Bounds bounds, CutOffLog::Write write) : limits(bounds), log(std::move(write)) {}
    ConnectionLimits limits;
    CutOffLog log;
};

// Stands for one place taken from the limits. Its owner, first the `Opening` and then the channel,
// gives the place back by destroying it.
class ConnectionRouter::Admission final : public TlsChannel::Admission {
public:
    Admission(std::shared_ptr<LimitsAndLog> limitsAndLog, const asio::ip::address& from)
        : limitsAndLog(std::move(limitsAndLog)), from(from) {}
    ~Admission() override { limitsAndLog->limits.GiveBack(Address()); }

    AddressId Address() const override { return IdOf(from); }
    void ReportCutOff(std::string_view why) const override {
        limitsAndLog->log.Report(from.to_string(), why, Uptime());
    }

private:
    const std::shared_ptr<LimitsAndLog> limitsAndLog;
    const asio::ip::address from;
};

/// A connection whose handshake isn't finished yet.
struct ConnectionRouter::Opening {
    std::uint64_t number;
    double since;
    tcp::socket socket;
    std::unique_ptr<Admission> admission; ///< Null once the connection was dropped or passed on.
    /// Created when the handshake starts. Until then, a connection costs next to nothing.
    std::unique_ptr<TlsSession> session;
    FairScheduler::Account account;
};

// Picks the first of our services that the client also names, so the order of the `Route` calls
// decides. If none fits, the handshake fails. OpenSSL doesn't call this for clients that name no
// service at all.
static int ChooseService(SSL*, const unsigned char** chosen, unsigned char* size, const unsigned char* asked,
                         unsigned askedSize, void* serviceNames) {
    const auto& names = *static_cast<const std::string*>(serviceNames);
    const int result =
        SSL_select_next_proto(const_cast<unsigned char**>(chosen), size,
                              reinterpret_cast<const unsigned char*>(names.data()), names.size(), asked, askedSize);
    return result == OPENSSL_NPN_NEGOTIATED ? SSL_TLSEXT_ERR_OK : SSL_TLSEXT_ERR_ALERT_FATAL;
}

ConnectionRouter::ConnectionRouter(const tcp::endpoint& endpoint, const Certificate& certificate,
                                   ConnectionLimits::Bounds bounds, CutOffLog::Write log)
    : limitsAndLog(std::make_shared<LimitsAndLog>(bounds, std::move(log))), acceptor(io, endpoint),
      port(acceptor.local_endpoint().port()) {
    // Otherwise, `accept` would block the thread once the backlog is empty, instead of returning
    // `would_block`.
    acceptor.non_blocking(true);
    SSL_CTX_set_num_tickets(tls.native_handle(), 0); // games never resume a session
    SSL_CTX_set_session_cache_mode(tls.native_handle(), SSL_SESS_CACHE_OFF);
    // Without this list, a client could choose a key exchange that takes much longer.
    SSL_CTX_set1_groups_list(tls.native_handle(), "X25519:P-256");
    SSL_CTX_set_alpn_select_cb(tls.native_handle(), &ChooseService, &serviceNames);
    tls.use_certificate_chain_file(certificate.file);
    tls.use_private_key_file(certificate.keyFile, asio::ssl::context::pem);
}

ConnectionRouter::~ConnectionRouter() { io.stop(); }

void ConnectionRouter::Route(std::string service, FairScheduler& scheduler, Welcome welcome) {
    // Each name follows a byte with its length: "korvane-rooms" gets a 13 before it. So a name
    // must have 1 to 255 bytes.
    serviceNames += static_cast<char>(service.size()) + service;
    routes.push_back({std::move(service), scheduler, std::move(welcome)});
}

void ConnectionRouter::Open() {
    // Also starts the first `Accept`, so that `io.run` has work when the thread begins.
    Tick();
    thread = std::jthread([this] { io.run(); });
}

void ConnectionRouter::Tick() {
    if (!isAccepting) Accept();
    // The numbers ascend with time, so the first opening is the oldest, and the loop can stop at
    // the first one that isn't late.
    while (!openings.empty() && Uptime() > openings.begin()->second->since + handshakeTimeoutSeconds) {
        // A copy of the pointer, because `Drop` erases the one in the map while it still uses the
        // opening.
        const std::shared_ptr<Opening> late = openings.begin()->second;
        late->admission->ReportCutOff("handshake timed out");
        Drop(*late);
    }
    timer.expires_after(routerTick);
    timer.async_wait([this](asio::error_code error) {
        if (!error) Tick();
    });
}

void ConnectionRouter::Accept() {
    isAccepting = true;
    acceptor.async_wait(tcp::acceptor::wait_read, [this](asio::error_code error) {
        isAccepting = false;
        for (int left = acceptsAtAStretch; left > 0 && !error; --left) {
            tcp::endpoint from;
            tcp::socket socket = acceptor.accept(from, error);
            if (!error) Admit(std::move(socket), from.address());
        }
        // An empty backlog or a client that gave up early is normal, so the wait starts again.
        // Other errors, such as too many open files, could last and make this spin, so they wait
        // for `Tick`.
        if (!error || error == asio::error::would_block || error == asio::error::connection_aborted) Accept();
        else limitsAndLog->log.Report("new connections", error.message(), Uptime()); // the next tick tries again
    });
}

void ConnectionRouter::Admit(tcp::socket socket, asio::ip::address address) {
    if (address.is_v6() && address.to_v6().is_v4_mapped()) // how IPv4 addresses appear on an IPv6 socket
        address = make_address_v4(asio::ip::v4_mapped, address.to_v6());
    if (const char* why = limitsAndLog->limits.Take(IdOf(address)))
        return limitsAndLog->log.Report(address.to_string(), why, Uptime());
    const auto opening = std::make_shared<Opening>(
        Opening{++lastOpening, Uptime(), std::move(socket), std::make_unique<Admission>(limitsAndLog, address)});
    openings.emplace(opening->number, opening);
    // In TLS, the client speaks first, so no session is created before its first bytes arrive.
    Await(opening, tcp::socket::wait_read);
}

void ConnectionRouter::Await(std::shared_ptr<Opening> opening, asio::socket_base::wait_type event) {
    opening->socket.async_wait(event, [this, opening](asio::error_code error) {
        // `Drop` closes the socket, which ends a pending wait with an error. A second `Drop` of
        // the same opening changes nothing.
        if (error || !opening->admission) return Drop(*opening);
        // Reset the handshake's used time. Otherwise, all new handshakes from the same address would run before it.
        opening->account = {opening->admission->Address()};
        handshakes.Wait(opening->account, [this, opening] {
            // `Tick` may have dropped the connection while it waited for its turn.
            if (opening->admission) Handshake(opening);
            return false;
        });
    });
}

void ConnectionRouter::Handshake(const std::shared_ptr<Opening>& opening) {
    if (!opening->session)
        opening->session = std::make_unique<TlsSession>(*tls.native_handle(), opening->socket.native_handle());
    switch (opening->session->Handshake()) {
    case TlsSession::Step::WantsToRead: return Await(opening, tcp::socket::wait_read);
    case TlsSession::Step::WantsToWrite: return Await(opening, tcp::socket::wait_write);
    // After a successful transfer, the admission is already gone, so the `Drop` below only removes
    // the entry. After a failed one, it also gives the place back.
    case TlsSession::Step::Done: HandOver(*opening); break;
    case TlsSession::Step::Failed: opening->admission->ReportCutOff(opening->session->EndReason()); break;
    case TlsSession::Step::Closed: break;
    }
    Drop(*opening);
}

void ConnectionRouter::HandOver(Opening& opening) {
    const auto named = std::ranges::find(routes, opening.session->Service(), &Service::name);
    const Service& service = named != routes.end() ? *named : routes.front();

    asio::error_code error;
    tcp::socket socket(service.scheduler.io);
    // An asio socket stays with its `io_context`, so the descriptor has to move to a new socket.
    // Its number stays the same, so the session can keep using it.
    const int descriptor = opening.socket.release();
    socket.assign(acceptor.local_endpoint().protocol(), descriptor, error);
    if (error) {
        // Neither socket owns the descriptor now.
        close(descriptor);
        return opening.admission->ReportCutOff(error.message());
    }
    const AddressId from = opening.admission->Address();
    auto channel = std::make_shared<TlsChannel>(std::move(socket), std::move(opening.session),
                                                std::move(opening.admission), service.scheduler);
    asio::post(service.scheduler.io, [welcome = service.welcome, channel = std::move(channel), from] {
        // Sets the callbacks before the channel starts, so that no message arrives without them.
        welcome(channel, from);
        channel->StartAsServer();
    });
}

void ConnectionRouter::Drop(Opening& opening) {
    // Gives the place back, unless the admission was passed on. The session goes before the
    // socket, whose descriptor it uses. Callers must hold their own pointer to the opening,
    // because the map's may be the last.
    opening.admission.reset();
    opening.session.reset();
    asio::error_code ignored;
    opening.socket.close(ignored);
    openings.erase(opening.number);
}

} // namespace server
