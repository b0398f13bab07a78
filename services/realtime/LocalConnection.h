/*
 * Plays both ends of a connection: the game uses the public `Connection` side, while the service
 * answers through the private `Outbox` side. The two meet in the queues `unsent` and `received`.
 */
#pragma once

#include "services/realtime/Connection.h"
#include "services/realtime/rooms/RoomService.h"

#include <deque>

namespace services::realtime {

/// A room service inside the game, for playing without a server.
class LocalConnection final : public Connection, Outbox {
public:
    explicit LocalConnection(const std::string& hello);

    void Send(std::string message) override { unsent.push_back(std::move(message)); }
    void Flush() override;
    std::optional<std::string> Receive() override;
    // A failure is held back until the game has read all earlier messages.
    std::optional<std::string> Failure() const override { return received.empty() ? failure : std::nullopt; }
    int RoundTripMs() const override { return 0; }
    double ServerTime() const override;

private:
    // The service passes only a view, so the text is copied to outlast the call.
    void Send(ClientId, std::string_view message) override { received.emplace_back(message); }
    void CutOff(ClientId, std::string_view why) override { failure = why; }

    RoomService service{*this, "local"};
    std::vector<std::string> unsent;
    std::deque<std::string> received;
    std::optional<std::string> failure;
};

} // namespace services::realtime
