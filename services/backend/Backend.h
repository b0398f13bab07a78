#pragma once

#include "services/backend/Dispatcher.h"
#include "services/backend/FairQueue.h"

#include <condition_variable>
#include <mutex>
#include <thread>

namespace services::backend {

/// The whole backend, for whoever has connections to it. No call waits for the disk: one thread of its own serves the
/// database, and another checks passwords. It may be called from any thread.
class Backend {
public:
    struct Options {
        /// Called from any of its threads, and from within `Receive`. What goes to one connection is in order.
        std::function<void(std::vector<Outgoing>)> deliver;
        Dispatcher::Log log;
        std::function<std::int64_t()> nowMs = SystemMs;
        /// See `RateLimiter`. With 0 nobody is cut off for flooding either.
        double playersPerAddress = 0;
        std::size_t maxJobsPerTransaction = 256;
        Passwords::Effort passwordEffort;
    };
    static std::int64_t SystemMs();

    /// Throws `StorageError`.
    Backend(std::unique_ptr<Sql> sql, Options options);
    /// Serves what still waits.
    ~Backend();

    /// An id is never used twice.
    void Connect(ClientId client, std::string address);
    void Receive(ClientId client, std::string_view bytes);
    void Disconnect(ClientId client);
    /// The most that this connection's next message may hold.
    std::size_t LargestMessageOf(ClientId client);

    /// Until all that was received is answered, and all listeners are told.
    void WaitUntilIdle();

private:
    struct Connection {
        Caller caller; ///< Only where he calls from: who he is, the dispatcher knows.
        std::size_t waitingBytes = 0;
        bool claimsIdentity = false;
    };
    /// The answer that needs no database, or the reason to cut him off.
    std::optional<Outgoing> Admit(ClientId client, std::string_view bytes);
    std::vector<Job> TakeBatch();
    void ServeDatabase();
    void QueuePasswords(Dispatcher::Results& results);
    void CheckPasswords();

    const Options options;
    Dispatcher dispatcher;

    std::mutex mutex; // for all that follows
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
