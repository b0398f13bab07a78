#pragma once

#include "services/realtime/limits/AddressId.h"

#include <array>
#include <asio/io_context.hpp>
#include <functional>
#include <map>
#include <vector>

namespace services::realtime {

/// Shares the thread of a context fairly: among the addresses that have work waiting, and within each address among its
/// connections. Whoever has had the least of the thread's time comes next, so who asks for little hardly waits, however
/// much the others ask for. Only that thread may call it.
class FairScheduler {
public:
    /// What is remembered of one connection.
    struct Account {
        AddressId address = 0;
        /// Such connections of an address wait apart from its others, and get a much larger share.
        bool isUrgent = false;
        std::array<double, 2> servedUntil{}; ///< By `isUrgent`.
    };
    /// One short step. True: there is more, for a later turn.
    using Work = std::function<bool()>;
    /// Seconds that the thread has worked.
    using Clock = std::function<double()>;

    explicit FairScheduler(asio::io_context& io, Clock clock = &ThreadSeconds) : io(io), clock(std::move(clock)) {}

    /// The work runs later, never inside this call. It must keep the account alive.
    void Wait(Account& account, Work work);
    /// For what the running step has caused, such as writing its answers: it follows the step and counts as part of it.
    /// Outside a step it is posted.
    void Afterwards(std::function<void()> chore);

    asio::io_context& io;

private:
    struct Job {
        Account* account;
        Work work;
    };
    /// Jobs and addresses are ordered by the time that they have been served. Who was idle begins level with whoever
    /// was served last: he saves nothing up.
    struct Queue {
        double level;
        std::multimap<double, Job> jobs;
    };

    using QueueId = std::pair<AddressId, bool>;

    static double ThreadSeconds();
    void RunSoon();
    void Run();
    bool Step(const Work& work);

    const Clock clock;
    std::map<QueueId, Queue> queues;
    std::multimap<double, QueueId> order; ///< An address without jobs keeps its debt here until its turn comes.
    double level = 0, servedInAll = 0;
    std::vector<std::function<void()>> chores;
    bool isRunning = false, isInStep = false;
};

} // namespace services::realtime
