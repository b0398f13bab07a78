#pragma once

#include "services/backend/Backend.h"
#include "services/backend/Secrets.h"
#include "services/realtime/protocol/TlsChannel.h"

#include <asio/steady_timer.hpp>

namespace server {

/// The backend for the connections that come from the `ConnectionRouter`. Their sockets have their own thread, and so
/// do the database and the passwords, so that no match waits for the cloud.
class CloudServer {
    asio::io_context io{1}; // first, because the other fields use it

public:
    /// Sets `options.deliver` itself. Throws `StorageError`.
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
    void LimitBuffers();

    /// Hides addresses from the cloud: it can tell which players share an address, but not the address itself. The
    /// key changes with each start.
    const std::string addressKey = services::backend::RandomHex(16);
    asio::steady_timer timer{io};
    std::unordered_map<ClientId, Client> clients;
    ClientId lastClient = 0;
    std::size_t heldBytes = 0; ///< Held in the clients' buffers when last counted, plus all sent since then.
    services::backend::Backend backend;
    std::jthread thread;
};

} // namespace server
