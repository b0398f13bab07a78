/*
 * Carries work from any thread to the main thread through two locked queues: one of actions, one
 * of tasks with their continuations. `OnUpdate` empties the first and polls the second once per
 * frame. The queues belong to the file and not to the component, so work can be added before a
 * dispatcher exists. Queued actions are wrapped, so that a failure is reported with the place that
 * queued them.
 */
#include "game/core/MainThreadDispatcher.h"

#include "engine/core/Log.h"
#include "game/core/diagnostics/FirebaseLog.h"

#include <deque>
#include <mutex>

using engine::Task;

static const engine::Registered<MainThreadDispatcher> registeredMainThreadDispatcher;

namespace {

/// A queue that many threads add to and one thread reads. The reader asks for `Count` first, so that it handles only
/// the items that were there when it started.
template <class T> class Queue {
public:
    void Push(T item) {
        std::lock_guard guard(lock);
        items.push_back(std::move(item));
    }
    std::size_t Count() {
        std::lock_guard guard(lock);
        return items.size();
    }
    // The queue must not be empty. `OnUpdate` keeps to this by popping no more items than it
    // counted, as nothing else removes any.
    T Pop() {
        std::lock_guard guard(lock);
        T item = std::move(items.front());
        items.pop_front();
        return item;
    }

private:
    std::mutex lock;
    std::deque<T> items;
};

struct Continuation {
    std::shared_ptr<Task> task;
    std::function<void(const Task&)> then;
};

// The queue is created on first use and never deleted, so threads that still run while the program
// exits can use it.
Queue<std::function<void()>>& Actions() {
    static auto* queue = new Queue<std::function<void()>>;
    return *queue;
}
Queue<Continuation>& Tasks() {
    static auto* queue = new Queue<Continuation>;
    return *queue;
}

} // namespace

void MainThreadDispatcher::Enqueue(std::function<void()> action, std::source_location from) {
    if (!action) {
        engine::Log::Error("Enqueue was called with a null task! Not enqueuing action! Stacktrace: {}:{}",
                           from.file_name(), from.line());
        return;
    }
    Actions().Push(ActionExtensions::WithContextLogging(std::move(action), from));
}

// Only the waiting is done by `CallLater`. After the delay the action joins the normal queue, with
// the original caller's `from`, and so gets the same error handling as the others.
void MainThreadDispatcher::Enqueue(std::function<void()> action, float delay, std::source_location from) {
    if (!action) {
        engine::Log::Info("Enqueue was called with a null task! Not enqueuing action! Stacktrace: {}:{}",
                          from.file_name(), from.line());
        return;
    }
    Instance()->CallLater(delay, [action = std::move(action), from] { Enqueue(action, from); });
}

// A second dispatcher removes its own object and leaves the first in charge.
void MainThreadDispatcher::OnCreate() {
    if (Available()) engine::Destroy(object);
    else SceneSingleton::OnCreate();
}

void MainThreadDispatcher::OnUpdate() {
    if (Instance() != this) return;
    try {
        // The count is taken before the loop, so an action that queues itself again runs once per
        // frame and doesn't keep this loop going forever.
        for (std::size_t left = Actions().Count(); left > 0; --left) {
            // The action leaves the queue before it runs, so one that throws isn't repeated. If
            // the second of three throws `InvalidOperation`, the third is the first to run in the
            // next frame.
            const std::function<void()> action = Actions().Pop();
            try {
                action();
            } catch (const InvalidOperation&) {
                throw;
            } catch (...) {
                engine::Log::CurrentException("[MainThreadDispatcher]");
            }
        }
    } catch (const InvalidOperation&) {
        // The rest of the queue runs in the next frame.
    }
    // This has a `try` of its own, so continuations get their turn even when an action has cut the
    // first loop short.
    try {
        for (std::size_t left = Tasks().Count(); left > 0; --left) {
            Continuation next = Tasks().Pop();
            // A task that is still running goes to the back of the queue and is looked at again in
            // the next frame. The count taken above ensures that it isn't polled twice in this
            // one.
            if (next.task->IsDone()) next.then(*next.task);
            else Tasks().Push(std::move(next));
        }
    } catch (const InvalidOperation&) {
    }
}

void NbTaskExtensions::ThenOnMain(std::shared_ptr<Task> task, std::function<void(const Task&)> continuation) {
    if (!task || !continuation) {
        engine::Log::Error("ThenOnMain was called with a null {}! Not enqueuing action!", !task ? "task" : "action");
        return;
    }
    Tasks().Push({std::move(task), std::move(continuation)});
}

std::shared_ptr<Task> AsyncUtils::TryTaskRun(std::function<void()> action) {
    return Task::Run([action = std::move(action)] {
        try {
            action();
        } catch (...) {
            engine::Log::CurrentException("[AsyncUtils]");
        }
    });
}

std::function<void()> ActionExtensions::WithContextLogging(std::function<void()> action, std::source_location from) {
    if (!action) throw std::invalid_argument("action");
    return [action = std::move(action), from] {
        try {
            action();
        } catch (const std::exception& error) {
            // `InvalidOperation` is a `std::exception` too, so it is also reported here.
            // Rethrowing keeps its type, which `OnUpdate` needs to tell it from other failures.
            FirebaseLog::Error(fmt::format("Exception occurred in MainThreadDispatcher:\n  Error Message: {}\n"
                                           "  Source: {} in {}:{}",
                                           error.what(), from.function_name(), from.file_name(), from.line()),
                               from);
            throw;
        }
    };
}
