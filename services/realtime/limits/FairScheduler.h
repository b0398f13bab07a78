#pragma once

#include "services/realtime/limits/AddressId.h"

#include <array>
#include <asio/io_context.hpp>
#include <functional>
#include <map>
#include <vector>

namespace services::realtime {

/// Shares the thread of a context fairly among the addresses that have work waiting, and within each address among its
/// connections. Whoever has used the least time comes next. So a connection with little work hardly waits, however much
/// the others have. Only use this class on that thread.
class FairScheduler {
public:
    /// What is remembered about one connection.
    struct Account {
        AddressId address = 0;
        /// Urgent connections of an address have a queue of their own, and get a much larger share.
        bool isUrgent = false;
        /// The seconds that count as used in the normal and in the urgent queue of the address, indexed by `isUrgent`.
        std::array<double, 2> servedUntil{};
    };
    /// Does one short step. Returns true if there is more to do in a later turn.
    using Work = std::function<bool()>;
    /// Returns how many seconds the thread has worked.
    using Clock = std::function<double()>;

    explicit FairScheduler(asio::io_context& io, Clock clock = &ThreadSeconds) : io(io), clock(std::move(clock)) {}

    /// Runs the work later, never inside this call. The work must keep the account alive.
    void Wait(Account& account, Work work);
    /// Runs something that the current step has caused, such as sending its answers. It runs right after the step and
    /// counts as part of it. Outside a step, it runs later as an ordinary handler.
    void Afterwards(std::function<void()> chore);

    asio::io_context& io;

private:
    struct Job {
        Account* account;
        Work work;
    };
    /// Jobs and addresses are sorted by the time that they have used. After being idle, they continue from the time of
    /// whoever was served last, so that nobody can save up time.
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
    /// An address without jobs stays here until its turn comes, so that the time it has used isn't forgotten.
    std::multimap<double, QueueId> order;
    double level = 0, servedInAll = 0;
    std::vector<std::function<void()>> chores;
    bool isRunning = false, isInStep = false;
};

} // namespace services::realtime
