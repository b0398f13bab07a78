#include "server/RoomServer.h"

#include "server/Uptime.h"

namespace server {

using namespace std::chrono_literals;

RoomServer::RoomServer(asio::io_context& io, const std::string& region)
    : scheduler(io), timer(io), switchboard(*this, region) {
    Tick();
}

void RoomServer::Welcome(std::shared_ptr<services::realtime::TlsChannel> channel, services::realtime::AddressId from) {
    const ClientId id = ++lastClient;
    channel->longestMessage = services::realtime::maxMessageSize;
    channel->onMessage = [this, id, &own = *channel](std::string_view message) {
        switchboard.Receive(id, message, Uptime());
        own.SetUrgent(switchboard.IsUrgent(id));
    };
    channel->onClosed = [this, id](const std::string&) {
        switchboard.Disconnect(id);
        channels.erase(id);
    };
    channels[id] = std::move(channel);
    switchboard.Connect(id, Uptime(), from);
}

void RoomServer::Send(ClientId to, std::string_view message) { channels.at(to)->Send(message); }

void RoomServer::CutOff(ClientId client, std::string_view why) { channels.at(client)->CutOff(std::string(why)); }

void RoomServer::Close(ClientId client) { channels.at(client)->Close("no longer needed"); }

void RoomServer::Tick() {
    switchboard.service.Expire(Uptime());
    if (onDrained && switchboard.service.RoomCount() == 0) return onDrained();
    timer.expires_after(250ms);
    timer.async_wait([this](asio::error_code error) {
        if (!error) Tick();
    });
}

std::size_t RoomServer::Drain(std::function<void()> done) {
    switchboard.service.StopOpeningRooms();
    onDrained = std::move(done);
    return switchboard.service.RoomCount();
}

} // namespace server
