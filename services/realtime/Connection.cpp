/*
 * Chooses the connection by its address: an empty one gets a room service inside the game, any
 * other goes to a server.
 */
#include "services/realtime/Connection.h"

#include "services/realtime/LocalConnection.h"
#include "services/realtime/ServerConnection.h"

namespace services::realtime {

std::unique_ptr<Connection> Connection::Open(const std::string& address, std::string hello) {
    if (address.empty()) return std::make_unique<LocalConnection>(hello);
    return std::make_unique<ServerConnection>(address, std::move(hello));
}

} // namespace services::realtime
