#include "engine/core/Task.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace engine {
namespace {

/// Up to 16 threads that run queued work. One is added whenever all are busy, since tasks may block on the network.
class Pool {
public:
    void Queue(std::function<void()> work) {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(work));
        if (idle < waiting.size() && threads < 16) {
            ++threads;
            std::thread([this] { Work(); }).detach();
        }
        wake.notify_one();
    }
    bool IsBusy() {
        std::lock_guard lock(mutex);
        return !waiting.empty() || idle < threads;
    }

private:
    void Work() {
        std::unique_lock lock(mutex);
        for (;;) {
            ++idle;
            wake.wait(lock, [this] { return !waiting.empty(); });
            --idle;
            std::function<void()> work = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            work();
            work = nullptr; // destroys its captures before the mutex is locked again
            lock.lock();
        }
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::function<void()>> waiting;
    std::size_t idle = 0, threads = 0;
};

Pool& Threads() {
    static auto* pool = new Pool; // never destroyed, since its threads may still be waiting when the process exits
    return *pool;
}

} // namespace

std::shared_ptr<Task> Task::Run(std::function<void()> work) {
    auto task = Open();
    Threads().Queue([task, work = std::move(work)] {
        try {
            work();
            task->Complete();
        } catch (...) {
            task->Fail(std::current_exception());
        }
    });
    return task;
}

bool Task::AnyRunning() { return Threads().IsBusy(); }

void Task::End(State how, std::exception_ptr why) {
    if (ended.exchange(true)) return;
    error = std::move(why);
    state = how; // set last, because other threads read `error` once they see this state
}
void Task::Complete() { End(State::Completed, nullptr); }
void Task::Fail(std::exception_ptr why) { End(State::Faulted, std::move(why)); }

std::string Task::Error() const {
    if (state != State::Faulted) return {};
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        return e.what();
    } catch (...) {
        return "unknown exception";
    }
}

void Task::Rethrow() const {
    if (state == State::Faulted) std::rethrow_exception(error);
    if (state != State::Completed) throw std::logic_error("The task has no result");
}

} // namespace engine
