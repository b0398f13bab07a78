/*
 * Shares a context's thread among addresses, and within an address among its accounts, by time
 * used. `Wait` files a job under its address. `Run` takes the lowest address in `order`, runs one
 * step of its lowest job, and moves both back by the time that took.
 */
#include "services/realtime/limits/Turns.h"

#include <asio/post.hpp>
#include <ctime>
#include <utility>

namespace services::realtime {

/// Then the context writes what has been sent, and looks who else is waiting.
static constexpr double secondsAtAStretch = 0.00025;

double Turns::ThreadSeconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used); // nobody pays for the time in which other programs ran
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
}

void Turns::Wait(Account& account, Work work) {
    const auto [found, isNew] = queues.try_emplace(account.address, Queue{servedInAll}); // above every old debt
    if (isNew) order.emplace(level, account.address);
    Queue& queue = found->second;
    // An idle account can't save up time: with the queue at 2.0, one served until 1.5 starts at
    // 2.0, but one at 2.3 stays there.
    queue.jobs.emplace(std::max(queue.level, account.servedUntil), Job{&account, std::move(work)});
    if (!std::exchange(isRunning, true)) RunSoon();
}

void Turns::RunSoon() {
    asio::post(io, [this] { Run(); });
}

void Turns::Run() {
    double time = clock();
    for (const double end = time + secondsAtAStretch; !order.empty() && time < end;) {
        auto address = order.extract(order.begin());
        level = address.key();
        Queue& queue = queues.at(address.mapped());
        // An address is only forgotten when its turn comes, so it can't shed its used time by
        // briefly having no jobs.
        if (queue.jobs.empty()) {
            queues.erase(address.mapped());
            continue;
        }

        auto job = queue.jobs.extract(queue.jobs.begin());
        queue.level = job.key();
        const bool hasMore = job.mapped().work();
        const double began = std::exchange(time, clock()), took = time - began;

        servedInAll += took;
        job.mapped().account->servedUntil = job.key() += took;
        if (hasMore) queue.jobs.insert(std::move(job));
        address.key() += took;
        order.insert(std::move(address));
    }
    isRunning = !order.empty();
    if (isRunning) RunSoon();
}

} // namespace services::realtime
