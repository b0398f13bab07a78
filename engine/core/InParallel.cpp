/*
 * Hands out the indexes of a loop through a shared atomic counter, to the calling thread and to
 * pool tasks.
 */
#include "engine/core/InParallel.h"

#include "engine/core/Task.h"

#include <algorithm>
#include <thread>

namespace engine {

void InParallel(std::size_t count, std::size_t maxThreads, const std::function<void(std::size_t)>& work) {
    static const std::size_t processors = std::max(std::thread::hardware_concurrency(), 1u);
    const std::size_t threads = std::min({count, maxThreads, processors});
    if (threads <= 1) {
        for (std::size_t i = 0; i < count; ++i) work(i);
        return;
    }
    struct Progress {
        std::atomic<std::size_t> next = 0, done = 0;
    };
    const auto progress = std::make_shared<Progress>();
    // The lambda shares ownership of the counters, so a task that starts after the return can
    // still read them.
    const auto takeShare = [progress, count, &work] { // a thread that starts too late never touches `work`
        for (std::size_t i = progress->next++; i < count; i = progress->next++) {
            work(i);
            if (++progress->done == count) progress->done.notify_one();
        }
    };
    for (std::size_t helper = 1; helper < threads; ++helper) Task::Run(takeShare);
    // This thread takes indexes too, so the work finishes even if no helper gets to start.
    takeShare();
    // Waits for finished calls, not for tasks. The wait ends at once if the count has changed
    // since it was read.
    for (std::size_t done = progress->done; done < count; done = progress->done) progress->done.wait(done);
}

} // namespace engine
