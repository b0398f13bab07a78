#include "services/realtime/limits/FairScheduler.h"

#include <asio/post.hpp>
#include <ctime>
#include <utility>

namespace services::realtime {

/// How long the jobs run before the context can run other handlers.
static constexpr double secondsAtAStretch = 0.00025;
/// How much more time urgent queues get, so that a whole school's matches outweigh strangers at many addresses.
static constexpr double shareOfTheUrgent = 100;

double FairScheduler::ThreadSeconds() {
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used); // excludes the time in which other programs ran
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
}

void FairScheduler::Wait(Account& account, Work work) {
    const QueueId id{account.address, account.isUrgent};
    // A new queue starts at `servedInAll`, which is at least as high as any account's `servedUntil`.
    const auto [found, isNew] = queues.try_emplace(id, Queue{servedInAll});
    if (isNew) order.emplace(level, id);
    Queue& queue = found->second;
    queue.jobs.emplace(std::max(queue.level, account.servedUntil[account.isUrgent]), Job{&account, std::move(work)});
    if (!std::exchange(isRunning, true)) RunSoon();
}

void FairScheduler::Afterwards(std::function<void()> chore) {
    if (isInStep) chores.push_back(std::move(chore));
    else asio::post(io, std::move(chore));
}

bool FairScheduler::Step(const Work& work) {
    isInStep = true;
    const bool hasMore = work();
    isInStep = false;
    for (const auto& chore : chores) chore();
    chores.clear();
    return hasMore;
}

void FairScheduler::RunSoon() {
    asio::post(io, [this] { Run(); });
}

void FairScheduler::Run() {
    double time = clock();
    for (const double end = time + secondsAtAStretch; !order.empty() && time < end;) {
        auto next = order.extract(order.begin());
        level = next.key();
        const bool isUrgent = next.mapped().second;
        Queue& queue = queues.at(next.mapped());
        if (queue.jobs.empty()) {
            queues.erase(next.mapped());
            continue;
        }

        auto job = queue.jobs.extract(queue.jobs.begin());
        auto& [account, work] = job.mapped();
        queue.level = job.key();
        const bool hasMore = Step(work);
        const double began = std::exchange(time, clock()), took = time - began;

        servedInAll += took;
        account->servedUntil[isUrgent] = queue.level + took;
        next.key() += isUrgent ? took / shareOfTheUrgent : took;
        order.insert(std::move(next));
        if (hasMore) Wait(*account, std::move(work));
    }
    isRunning = !order.empty();
    if (isRunning) RunSoon();
}

} // namespace services::realtime
