#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <optional>

namespace engine {

/// Work on a pool thread. The main thread asks whether it is done; the work itself touches no objects of the game.
class Task {
public:
    static std::shared_ptr<Task> Run(std::function<void()> work);
    /// A task that somebody else completes, for work that isn't a function on the pool.
    static std::shared_ptr<Task> Open() { return std::make_shared<Task>(); }
    /// Whether the pool has work that isn't done.
    static bool AnyRunning();

    bool IsDone() const { return state != State::Running; }
    bool Succeeded() const { return state == State::Completed; }
    /// Empty unless it faulted.
    std::string Error() const;
    void Rethrow() const;

    // Each takes effect once.
    void Complete();
    void Fail(std::exception_ptr why);

private:
    enum class State { Running, Completed, Faulted };
    void End(State how, std::exception_ptr why);
    std::atomic<State> state = State::Running;
    std::atomic<bool> ended = false;
    std::exception_ptr error;
};

/// A task with a result.
template <class T> class TaskOf {
public:
    static TaskOf Run(std::function<T()> work) {
        TaskOf made;
        made.result = std::make_shared<std::optional<T>>();
        made.task = Task::Run([result = made.result, work = std::move(work)] { *result = work(); });
        return made;
    }
    bool IsDone() const { return task->IsDone(); }
    bool Succeeded() const { return task->Succeeded(); }
    /// Throws what the work threw.
    const T& Result() const {
        task->Rethrow();
        return result->value();
    }
    const std::shared_ptr<Task>& Untyped() const { return task; }

private:
    std::shared_ptr<Task> task;
    std::shared_ptr<std::optional<T>> result;
};

} // namespace engine
