#pragma once

#include "services/realtime/protocol/Messages.h"
#include "services/realtime/protocol/ServerAddress.h"
#include "services/realtime/protocol/TlsChannel.h"
#include "services/realtime/protocol/TwinLine.h"

#include <asio/steady_timer.hpp>

/// A client of a real server's rooms that runs without a game. It is so cheap that one thread can run thousands. It
/// sends its hello and its pings, and opens its spare line, by itself.
class ScriptedPlayer : public std::enable_shared_from_this<ScriptedPlayer> {
public:
    /// What all players of one thread share.
    struct Stage {
        explicit Stage(const std::string& serversAddress);
        /// Returns a socket bound to this loopback address, not yet connected.
        asio::ip::tcp::socket SocketAt(const std::string& from);

        const services::realtime::ServerAddress address;
        const asio::ip::tcp::endpoint server;
        asio::io_context io{1};
        asio::ssl::context tls{asio::ssl::context::tls_client};
    };

    /// Connects from this loopback address. The object lives at least until its connection closes.
    static std::shared_ptr<ScriptedPlayer> Connect(Stage& stage, const std::string& from, const std::string& secret);
    ScriptedPlayer(Stage& stage, std::string from) : stage(stage), from(std::move(from)), timer(stage.io) {}

    void Send(const auto& message) { twin.Send(services::realtime::Pack(message)); }
    void Close();

    std::function<void(std::string_view message)> onMessage;
    bool isWelcome = false, isInRoom = false, isClosed = false;

private:
    using Line = services::realtime::Line;
    std::shared_ptr<services::realtime::TlsChannel> Open(Line line);
    void Receive(std::string_view message);
    void SendPings();

    Stage& stage;
    const std::string from;
    asio::steady_timer timer;
    std::shared_ptr<services::realtime::TlsChannel> main, spare;
    services::realtime::TwinLine twin{[this](Line line, std::string_view bytes) {
        if (const auto& channel = line == Line::Main ? main : spare) channel->Send(bytes);
    }};
};
