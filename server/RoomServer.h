#pragma once

#include "services/realtime/protocol/TlsChannel.h"
#include "services/realtime/rooms/Switchboard.h"

#include <asio/io_context.hpp>
#include <asio/steady_timer.hpp>

namespace server {

/// The room service for connections from the `ConnectionRouter`. Everything runs on the single thread of its context.
class RoomServer : services::realtime::Outbox {
public:
    RoomServer(asio::io_context& io, const std::string& region);

    void Welcome(std::shared_ptr<services::realtime::TlsChannel> channel, services::realtime::AddressId from);
    /// Opens no more rooms, and calls `done` when the last match has ended. Returns the number of open rooms.
    std::size_t Drain(std::function<void()> done);

    services::realtime::FairScheduler scheduler;

private:
    using ClientId = services::realtime::ClientId;
    void Send(ClientId to, std::string_view message) override;
    void CutOff(ClientId client, std::string_view why) override;
    void Close(ClientId client) override;
    void Tick();

    asio::steady_timer timer;
    services::realtime::Switchboard switchboard;
    std::unordered_map<ClientId, std::shared_ptr<services::realtime::TlsChannel>> channels;
    ClientId lastClient = 0;
    std::function<void()> onDrained;
};

} // namespace server
