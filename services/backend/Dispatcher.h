#pragma once

#include "services/backend/Job.h"
#include "services/backend/Listeners.h"
#include "services/backend/RateLimiter.h"

namespace services::backend {

/// Serves requests, many in one transaction, and notifies listeners. Only used by the database thread.
class Dispatcher {
public:
    using Log = std::function<void(const std::string& line)>;
    Dispatcher(std::unique_ptr<Sql> sql, double playersPerAddress, Log log);

    struct Results {
        std::vector<Outgoing> outgoing;
        std::vector<Job> passwords; ///< Pass these to `Serve` again once they are checked.
    };
    /// Serves `jobs` in one transaction, and returns their replies once it is on disk. If it fails, so do all jobs that
    /// need the database.
    Results Serve(std::vector<Job> jobs, std::int64_t nowMs);

    /// See `Recordings::TidyOld`.
    void TidyOldRecordings();
    /// Removes expired rows, once a second. If players' requests did that, servers would wait for each other.
    void TidyUp(std::int64_t nowMs);
    /// Marks listeners as due if another program may have changed their rows.
    void PollChanges();
    std::chrono::milliseconds PollInterval() { return store.Connection().PollInterval(); }
    /// Notifies a limited number of the listeners that are due, so that requests don't have to wait for all of them.
    std::vector<Outgoing> NotifyListeners();
    bool HasListenersToNotify() const { return !listeners.Due().empty() && !isOutOfOrder; }

private:
    struct Served;
    Caller& CallerOf(const Job& job);
    std::vector<std::string> LocksOf(const std::vector<Served>& batch);
    void ReadAheadFor(const std::vector<Served>& batch);
    void ServeOne(Served& served, std::int64_t nowMs);
    std::optional<Reply> Answer(Context& context, Served& served);
    void Conclude(Served& served, Results& results);
    void Tell(Listeners::Id id, std::map<Keys, Found>& values, std::vector<Outgoing>& outgoing);
    /// Runs `work`. Returns false if it throws an exception.
    bool Try(const std::function<void()>& work);

    Store store;
    RateLimiter limiter;
    Log log;
    Listeners listeners;
    std::unordered_map<ClientId, Caller> callers;
    std::set<ClientId> dismissed; ///< Connections that are being cut off. Their remaining requests aren't served.
    std::size_t answerBytes = 0;  ///< The total for the current batch.
    bool isOutOfOrder = false;
    std::int64_t tidiedAtMs = 0;
    std::chrono::steady_clock::time_point quietUntil;
};

} // namespace services::backend
