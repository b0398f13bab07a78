#pragma once

#include "services/backend/Backend.h"
#include "services/backend/Secrets.h"
#include "services/realtime/protocol/TlsChannel.h"

#include <asio/steady_timer.hpp>

namespace server {

/// The backend for the connections that the `ConnectionRouter` brings. Their sockets have a thread of their own, as the
/// database and the passwords have: a match never waits for the cloud.
class CloudServer {
    asio::io_context io{1}; // first: all that follows uses it

public:
    /// Of the options it sets `deliver`. Throws `StorageError`.
    CloudServer(std::unique_ptr<services::backend::Sql> database, services::backend::Backend::Options options);
    ~CloudServer();

    void Welcome(std::shared_ptr<services::realtime::TlsChannel> channel, services::realtime::AddressId from);

    services::realtime::FairScheduler scheduler{io};

private:
    using ClientId = services::backend::ClientId;
    struct Client {
        std::shared_ptr<services::realtime::TlsChannel> channel;
        double heardAt;
    };
    services::backend::Backend::Options WithDelivery(services::backend::Backend::Options options);
    void Deliver(const std::vector<services::backend::Outgoing>& outgoing);
    void Tick();
    void BoundBuffers();

    /// The cloud stores who shares an address, but neither the address nor, after the next start, even that.
    const std::string addressKey = services::backend::RandomHex(16);
    asio::steady_timer timer{io};
    std::unordered_map<ClientId, Client> clients;
    ClientId lastClient = 0;
    std::size_t heldBytes = 0; ///< As last counted, and all that was sent since.
    services::backend::Backend backend;
    std::jthread thread;
};

} // namespace server
