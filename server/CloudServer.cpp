/*
 * Runs a backend for client channels on one thread. Messages go from a channel to the backend,
 * whose answers come back through `options.deliver` and are moved to this thread, where `Deliver`
 * sends them. A timer repeats `Tick`, which cuts off silent clients and recounts the buffers'
 * memory. `Welcome` must run on this thread too, because no lock protects the clients.
 */
#include "server/CloudServer.h"

#include "server/Uptime.h"

#include <algorithm>
#include <asio/dispatch.hpp>

namespace server {

namespace cloud = services::backend;

static constexpr std::size_t maxCloudBufferBytes = 128 << 20;
static constexpr std::chrono::milliseconds cloudTick{250};

CloudServer::CloudServer(std::unique_ptr<cloud::Sql> database, cloud::Backend::Options options)
    : backend(std::move(database), WithDelivery(std::move(options))) {
    // The timer that this starts keeps `io.run` from returning at once for lack of work.
    Tick();
    thread = std::jthread([this] { io.run(); });
}

// `thread` is the last field, so it is joined first, and no handler runs while the other fields
// are destroyed.
CloudServer::~CloudServer() { io.stop(); }

cloud::Backend::Options CloudServer::WithDelivery(cloud::Backend::Options options) {
    options.deliver = [this](std::vector<cloud::Outgoing> outgoing) {
        asio::dispatch(io, [this, outgoing = std::move(outgoing)] { Deliver(outgoing); });
    };
    return options;
}

void CloudServer::Welcome(std::shared_ptr<services::realtime::TlsChannel> channel, services::realtime::AddressId from) {
    const ClientId id = ++lastClient;
    channel->longestMessage = cloud::largestUnidentifiedRequest;
    channel->maxUnsent = cloud::largestAnswer + cloud::largestRequest;
    channel->onMessage = [this, id](std::string_view message) {
        Client& client = clients.at(id);
        client.heardAt = Uptime();
        backend.Receive(id, message);
        client.channel->longestMessage = backend.LargestMessageOf(id);
    };
    channel->onClosed = [this, id](const std::string&) {
        backend.Disconnect(id);
        clients.erase(id);
    };
    // Comes before `Connect`, so that anything the backend sends to the new client at once finds
    // its channel.
    clients[id] = {std::move(channel), Uptime()};
    backend.Connect(id, cloud::HashOf(addressKey + std::to_string(from)).substr(0, 16));
}

void CloudServer::Deliver(const std::vector<cloud::Outgoing>& outgoing) {
    for (const cloud::Outgoing& each : outgoing) {
        const auto client = clients.find(each.client);
        // The client can leave while an answer is on its way.
        if (client == clients.end()) continue;
        if (each.cutsOff) client->second.channel->CutOff(each.bytes);
        else client->second.channel->Send(each.bytes);
        // Ignores what has left the buffers since, so `LimitBuffers` counts again before it cuts
        // off anyone.
        heldBytes += each.bytes.size();
    }
    if (heldBytes > maxCloudBufferBytes) LimitBuffers();
}

void CloudServer::Tick() {
    const double silentSince = Uptime() - cloud::secondsUntilSilent;
    for (const auto& [id, client] : clients)
        if (client.heardAt < silentSince) client.channel->CutOff("no messages for too long");
    LimitBuffers();
    timer.expires_after(cloudTick);
    timer.async_wait([this](asio::error_code error) {
        if (!error) Tick();
    });
}

/// If the clients' buffers use more than three quarters of the limit, cuts off those with the largest buffers, until
/// half of the limit is free.
void CloudServer::LimitBuffers() {
    heldBytes = 0;
    for (const auto& [id, client] : clients) heldBytes += client.channel->HeldBytes();
    if (heldBytes <= maxCloudBufferBytes * 3 / 4) return;

    std::vector<services::realtime::TlsChannel*> holders;
    for (const auto& [id, client] : clients) holders.push_back(client.channel.get());
    std::ranges::sort(holders, std::greater(), &services::realtime::TlsChannel::HeldBytes);
    // The holders' bytes add up to `heldBytes`, so the loop ends before they run out. It starts
    // above 96 MiB and ends at 64 MiB or less.
    for (auto holder = holders.begin(); heldBytes > maxCloudBufferBytes / 2; ++holder) {
        heldBytes -= (*holder)->HeldBytes();
        (*holder)->CutOff("uses too much of the server's memory");
    }
}

} // namespace server
