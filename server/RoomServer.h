#pragma once

#include "server/Certificate.h"
#include "services/realtime/protocol/TlsChannel.h"
#include "services/realtime/rooms/Switchboard.h"

#include <asio/io_context.hpp>
#include <asio/steady_timer.hpp>

namespace server {

/// Puts the room service on a port. Everything runs on the one thread of its context.
class RoomServer : services::realtime::Outbox {
public:
    RoomServer(asio::io_context& io, const asio::ip::tcp::endpoint& endpoint, const Certificate& certificate,
               const std::string& region);

    unsigned short Port() const { return acceptor.local_endpoint().port(); }
    /// Opens no more rooms, and calls back when the last match has ended.
    void Drain(std::function<void()> done);

private:
    using ClientId = services::realtime::ClientId;
    void Send(ClientId to, std::string_view message) override;
    void CutOff(ClientId client, std::string_view why) override;

    void Accept();
    void Welcome(asio::ip::tcp::socket socket);
    void Tick();
    double Now() const;

    const std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::ip::tcp::acceptor acceptor;
    asio::steady_timer timer;
    services::realtime::Switchboard switchboard;
    std::unordered_map<ClientId, std::shared_ptr<services::realtime::TlsChannel>> channels;
    ClientId lastClient = 0;
    bool isAccepting = false;
    std::function<void()> onDrained;
};

} // namespace server
