/*
 * Acts as a client without the game: it connects to the server over TLS, says hello, pings every
 * second, and derives its state from the messages that arrive. Both lines pass their bytes through
 * `twin`, which hands messages to `Receive`. Players are made by `Connect`, because the callbacks
 * need an object that a shared pointer owns.
 */
#include "tests/support/ScriptedPlayer.h"

namespace realtime = services::realtime;

ScriptedPlayer::Stage::Stage(const std::string& serversAddress)
    : address(serversAddress), server(asio::ip::make_address(address.host), std::stoi(address.port)) {}

asio::ip::tcp::socket ScriptedPlayer::Stage::SocketAt(const std::string& from) {
    // Port 0 lets the system choose the local port, while `from` fixes the local address.
    asio::ip::tcp::socket socket(io, {asio::ip::make_address(from), 0});
    socket.set_option(asio::socket_base::linger(true, 0)); // or closed sockets would use up the ports
    return socket;
}

std::shared_ptr<ScriptedPlayer> ScriptedPlayer::Connect(Stage& stage, const std::string& from,
                                                        const std::string& secret) {
    const auto player = std::make_shared<ScriptedPlayer>(stage, from);
    player->main = player->Open(Line::Main);
    player->Send(realtime::Hello{realtime::protocolVersion, "1", realtime::UserIdOf(secret), secret});
    player->SendPings();
    return player;
}

std::shared_ptr<realtime::TlsChannel> ScriptedPlayer::Open(Line line) {
    asio::ip::tcp::socket socket = stage.SocketAt(from);
    asio::error_code failsTheHandshake;
    // A failed connect only fills the error code, so the caller gets a channel in either case.
    socket.connect(stage.server, failsTheHandshake);
    const auto channel = std::make_shared<realtime::TlsChannel>(std::move(socket), stage.tls);
    // The player owns its channels, so the callbacks hold weak pointers. Shared ones would form a
    // cycle and keep both alive.
    channel->onMessage = [player = weak_from_this(), line](std::string_view bytes) {
        if (const auto self = player.lock()) self->twin.Receive(line, bytes, [&](auto each) { self->Receive(each); });
    };
    channel->onClosed = [player = weak_from_this(), line](const std::string&) {
        // Losing the spare line leaves the player connected, and losing the main one closes both.
        if (const auto self = player.lock(); self && line == Line::Main) self->Close();
    };
    channel->StartAsClient("", stage.address.fingerprint, realtime::serviceName);
    return channel;
}

void ScriptedPlayer::Receive(std::string_view message) {
    if (realtime::Is<realtime::Welcome>(message)) isWelcome = true;
    if (realtime::Is<realtime::Joined>(message)) isInRoom = true;
    if (realtime::Is<realtime::Left>(message)) isInRoom = false;
    if (realtime::Is<realtime::SpareLine>(message)) {
        // The server's message is sent back as the first one on the new line, after any older
        // spare line has been closed.
        if (spare) spare->Close("replaced by a new one");
        (spare = Open(Line::Spare))->Send(message);
    }
    // Called last, so the handler sees the flags as this message has left them.
    if (onMessage) onMessage(message);
}

void ScriptedPlayer::SendPings() {
    timer.expires_after(std::chrono::seconds(1));
    // The pending wait owns the player, which therefore lives at least until the first wait that
    // ends after `Close`.
    timer.async_wait([self = shared_from_this()](asio::error_code) {
        if (self->isClosed) return;
        self->Send(realtime::Ping{});
        self->SendPings();
    });
}

void ScriptedPlayer::Close() {
    // Set before the timer is cancelled, because the cancelled wait still runs its handler, which
    // would otherwise send another ping and start again.
    isClosed = true;
    isInRoom = false;
    timer.cancel();
    for (const auto& channel : {main, spare})
        if (channel) channel->Close("closed");
}
