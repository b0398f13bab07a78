#include "server/RoomServer.h"

#include <fmt/format.h>

namespace server {

using asio::ip::tcp;
using namespace std::chrono_literals;

RoomServer::RoomServer(asio::io_context& io, const tcp::endpoint& endpoint, const Certificate& certificate,
                       const std::string& region)
    : acceptor(io, endpoint), timer(io), switchboard(*this, region) {
    SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_3_VERSION);
    SSL_CTX_set_num_tickets(tls.native_handle(), 0); // no game resumes a session
    tls.use_certificate_chain_file(certificate.file);
    tls.use_private_key_file(certificate.keyFile, asio::ssl::context::pem);
    Tick();
}

double RoomServer::Now() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void RoomServer::Accept() {
    isAccepting = true;
    acceptor.async_accept([this](asio::error_code error, tcp::socket socket) {
        isAccepting = false;
        if (error) return fmt::print(stderr, "Can't accept: {}\n", error.message()); // the next tick tries again
        Welcome(std::move(socket));
        Accept();
    });
}

void RoomServer::Welcome(tcp::socket socket) {
    const ClientId id = ++lastClient;
    auto& channel = channels[id] = std::make_shared<services::realtime::TlsChannel>(std::move(socket), tls);
    channel->onMessage = [this, id](std::string_view message) { switchboard.Receive(id, message, Now()); };
    channel->onClosed = [this, id](const std::string&) {
        switchboard.Disconnect(id);
        channels.erase(id);
    };
    switchboard.Connect(id, Now()); // from here on his silence counts, also during the handshake
    channel->StartAsServer();
}

void RoomServer::Send(ClientId to, std::string_view message) { channels.at(to)->Send(message); }

void RoomServer::CutOff(ClientId client, std::string_view why) { channels.at(client)->Close(std::string(why)); }

void RoomServer::Tick() {
    if (!isAccepting) Accept();
    switchboard.service.CutOffTheSilent(Now());
    if (onDrained && switchboard.service.RoomCount() == 0) return onDrained();
    timer.expires_after(250ms);
    timer.async_wait([this](asio::error_code error) {
        if (!error) Tick();
    });
}

void RoomServer::Drain(std::function<void()> done) {
    switchboard.service.StopOpeningRooms();
    onDrained = std::move(done);
    fmt::print("Stopping when {} matches have ended. Another signal stops at once.\n", switchboard.service.RoomCount());
}

} // namespace server
