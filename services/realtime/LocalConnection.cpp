/*
 * Hands the queued messages to a room service in the same process, and gives out what that service
 * has put into `received`.
 */
#include "services/realtime/LocalConnection.h"

#include "engine/core/Time.h"

namespace services::realtime {

static constexpr ClientId thisGame = 1;

LocalConnection::LocalConnection(const std::string& hello) {
    // The client is connected before its hello is passed on, which here happens without waiting
    // for a `Flush`.
    service.Connect(thisGame, ServerTime());
    service.Receive(thisGame, hello, ServerTime());
}

void LocalConnection::Flush() {
    for (const std::string& message : unsent) service.Receive(thisGame, message, ServerTime());
    unsent.clear();
}

std::optional<std::string> LocalConnection::Receive() {
    if (received.empty()) return std::nullopt;
    std::string message = std::move(received.front());
    received.pop_front();
    return message;
}

double LocalConnection::ServerTime() const { return engine::Time::Real(); }

} // namespace services::realtime
