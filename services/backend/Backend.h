#pragma once

#include "services/backend/Dispatcher.h"
#include "services/backend/FairQueue.h"

#include <condition_variable>
#include <mutex>
#include <thread>

namespace services::backend {

/// The whole backend, which runs inside the game or in the server. `Receive` doesn't wait for the disk: one thread
/// serves the database, and another checks passwords. Thread-safe.
class Backend {
public:
    struct Options {
        /// Called from any of the backend's threads, and within `Receive`.
        std::function<void(std::vector<Outgoing>)> deliver;
        Dispatcher::Log log;
        std::function<std::int64_t()> nowMs = SystemMs;
        /// See `RateLimiter`. If 0, only the limits that are rules of the game apply.
        double playersPerAddress = 0;
        std::size_t maxJobsPerTransaction = 256;
        Passwords::Effort passwordEffort;
    };
    static std::int64_t SystemMs();

    /// Throws `StorageError`.
    Backend(std::unique_ptr<Sql> sql, Options options);
    /// Serves the queued requests first, except for password checks.
    ~Backend();

    /// Adds a connection. Never reuse an id.
    void Connect(ClientId client, std::string address);
    void Receive(ClientId client, std::string_view bytes);
    void Disconnect(ClientId client);
    /// Returns the maximum size of this connection's next message in bytes.
    std::size_t LargestMessageOf(ClientId client);

    /// Waits until all requests are answered and all listeners are notified.
    void WaitUntilIdle();

private:
    struct Connection {
        Caller caller; ///< Only its `connection` and `address` are set. The dispatcher knows the player.
        std::size_t waitingBytes = 0;
        bool claimsIdentity = false;
    };
    /// Queues a request, or returns its reply if it needs no database or is refused. Throws `BadMessage` if the
    /// connection must be cut off.
    std::optional<Outgoing> Admit(ClientId client, std::string_view bytes);
    std::vector<Job> TakeBatch();
    void ServeDatabase();
    void QueuePasswords(Dispatcher::Results& results);
    void CheckPasswords();

    const Options options;
    Dispatcher dispatcher;

    std::mutex mutex; // guards everything below except the threads
    std::condition_variable hasJobs, hasPasswords, isIdle;
    std::unordered_map<ClientId, Connection> connections;
    RateLimiter messages;
    FairQueue<ClientId, Job> jobs;
    FairQueue<std::string /*address*/, Job> passwords;
    std::size_t waitingBytes = 0;
    bool isServing = false, isChecking = false, isStopping = false;

    std::thread databaseThread, passwordThread;
};

} // namespace services::backend
