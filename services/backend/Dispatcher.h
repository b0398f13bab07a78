#pragma once

#include "services/backend/Job.h"
#include "services/backend/Listeners.h"
#include "services/backend/RateLimiter.h"

namespace services::backend {

/// Serves requests, many to one transaction, and tells listeners. It belongs to the database's thread.
class Dispatcher {
public:
    using Log = std::function<void(const std::string& line)>;
    Dispatcher(std::unique_ptr<Sql> sql, double playersPerAddress, Log log);

    struct Results {
        std::vector<Outgoing> outgoing;
        std::vector<Job> passwords; ///< They come back when they are checked.
    };
    /// Nobody is answered before all is on the disk. If that fails, all of them fail.
    Results Serve(std::vector<Job> jobs, std::int64_t nowMs);

    /// See `Recordings::TidyOld`.
    void TidyOldRecordings();
    /// Asks the database what other programs have changed.
    void PollChanges();
    std::chrono::milliseconds LookEvery() { return store.Connection().LookEvery(); }
    /// Tells some of the listeners that are due, so that requests needn't wait for them all.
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
    /// False when the database has failed.
    bool Try(const std::function<void()>& work);

    Store store;
    RateLimiter limiter;
    Log log;
    Listeners listeners;
    std::unordered_map<ClientId, Caller> callers;
    std::set<ClientId> dismissed; ///< Cut off: what they have sent meanwhile isn't served.
    std::size_t answerBytes = 0;  ///< Of this batch.
    bool isOutOfOrder = false;
    std::chrono::steady_clock::time_point quietUntil;
};

} // namespace services::backend
