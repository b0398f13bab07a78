#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <optional>

namespace engine {

/// Work in the background. The main thread checks whether it is done; the work itself must not touch any game objects.
class Task {
public:
    static std::shared_ptr<Task> Run(std::function<void()> work);
    /// Creates a task that the caller completes.
    static std::shared_ptr<Task> Open() { return std::make_shared<Task>(); }
    /// Returns whether the pool has unfinished work.
    static bool AnyRunning();

    bool IsDone() const { return state != State::Running; }
    bool Succeeded() const { return state == State::Completed; }
    /// Returns the message of the exception that the work threw, or nothing if it didn't fail.
    std::string Error() const;
    void Rethrow() const;

    // Only the first call to `Complete` or `Fail` has an effect.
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
    /// Returns the result. Throws what the work threw, or `std::logic_error` if it hasn't finished.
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
