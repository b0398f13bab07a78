/*
 * Runs the backend inside the game and connects each link to it as a client with its own id. The
 * links share one `Host`. `Send` hands messages to the backend, whose answers come back through
 * `Take`. That sorts them by client into `news`, under the mutex, where they stay until the link's
 * `Receive` collects them.
 */
#include "services/cloud/LocalLink.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Files.h"
#include "services/backend/Backend.h"
#include "services/backend/storage/Sqlite.h"
#include "services/cloud/DeviceTokens.h"

#include <atomic>
#include <utility>

namespace services {

struct LocalLink::Host {
    Host() {
        try {
            Start();
        } catch (const backend::UnreadableStorage& error) {
            // If the file can't be moved, a second start would meet the same database, so the
            // error is passed on.
            const std::filesystem::path kept = engine::MoveAside(DatabaseFile());
            if (kept.empty()) throw;
            std::error_code none;
            // SQLite's write-ahead log belongs to the database beside it, so it has to move along
            // and must not meet the new one. There may be no such file, so an error is ignored.
            std::filesystem::rename(DatabaseFile() += "-wal", kept.string() + "-wal", none);
            engine::Log::Warning(
                "Can't read this machine's cloud database: {}. The file was moved to {}, and a new one created",
                error.what(), kept.string());
            Start();
        }
    }

    void Start() {
        auto database = std::make_unique<backend::Sqlite>(DatabaseFile());
        database->Check();
        running.emplace(std::move(database),
                        backend::Backend::Options{
                            .deliver = [this](std::vector<backend::Outgoing> outgoing) { Take(std::move(outgoing)); },
                            .log = [](const std::string& line) { engine::Log::Warning("{}", line); },
                            .nowMs = [this] { return nowMs.load(); },
                            // A single player sends few requests, and this way listeners get each change.
                            .maxJobsPerTransaction = 1,
                        });
    }

    void Take(std::vector<backend::Outgoing> outgoing) {
        const std::lock_guard lock(mutex);
        for (backend::Outgoing& each : outgoing) {
            const auto link = news.find(each.client);
            // The entry is erased when its link closes, so answers that come later are dropped.
            if (link == news.end()) continue;
            if (each.cutsOff) link->second.end = std::move(each.bytes);
            else link->second.messages.push_back(std::move(each.bytes));
        }
    }

    std::atomic<std::int64_t> nowMs = 0; ///< The device's time when the game last sent messages.
    std::mutex mutex;
    std::map<backend::ClientId, News> news;
    backend::ClientId lastId = 0;
    // This is the last field, so that it is destroyed first: its threads use the other fields.
    std::optional<backend::Backend> running;
};

std::filesystem::path LocalLink::DatabaseFile() { return DeviceTokens::PrivateFolder() / backend::Sqlite::defaultName; }

LocalLink::LocalLink() {
    // Weak, so that it doesn't keep the backend running by itself. The host ends with the last
    // link, and the next link starts another.
    static std::weak_ptr<Host> shared;
    try {
        host = shared.lock();
        if (!host) shared = host = std::make_shared<Host>();
    } catch (const std::exception& error) {
        whyNot = error.what();
        return;
    }
    id = ++host->lastId;
    host->running->Connect(id, "");
    const std::lock_guard lock(host->mutex);
    host->news[id].wasOpened = true;
}

LocalLink::~LocalLink() {
    if (!host) return;
    host->running->Disconnect(id);
    // The lock ends with this body, before the member `host` is released, which may destroy the
    // mutex.
    const std::lock_guard lock(host->mutex);
    host->news.erase(id);
}

void LocalLink::Send(std::vector<std::string> messages) {
    if (!host) return;
    using engine::Clock;
    host->nowMs = (Clock::SystemUtcTicks() - Clock::ticksAtUnixEpoch) / Clock::ticksPerMillisecond;
    for (const std::string& message : messages) host->running->Receive(id, message);
}

CloudLink::News LocalLink::Receive() {
    // The reason is copied, so each call reports the end again.
    if (!host) return {.end = whyNot};
    const std::lock_guard lock(host->mutex);
    // Empties the entry but leaves it in the map, because `Take` delivers only to links that have
    // one.
    return std::exchange(host->news.at(id), {});
}

void LocalLink::Wait(bool) {
    if (host) host->running->WaitUntilIdle();
}

} // namespace services
