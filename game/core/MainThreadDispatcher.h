#pragma once

#include "engine/core/Task.h"
#include "game/core/singletons/SceneSingleton.h"

#include <functional>
#include <memory>
#include <source_location>

/// Runs queued actions on the main thread.
class MainThreadDispatcher : public SceneSingleton<MainThreadDispatcher> {
public:
    /// Runs the action in the dispatcher's next update. Thread-safe, and works before the dispatcher exists.
    static void Enqueue(std::function<void()> action, std::source_location from = std::source_location::current());
    /// Runs the action after `delay` seconds of game time. Call this from the main thread only.
    static void Enqueue(std::function<void()> action, float delay,
                        std::source_location from = std::source_location::current());

    void OnCreate() override;
    void OnUpdate() override;
};

/// Thrown by an action to leave the rest of the queue for the next frame.
class InvalidOperation : public std::logic_error {
public:
    using logic_error::logic_error;
};

namespace NbTaskExtensions {
/// Calls `continuation` on the main thread once the task is over, whether it succeeded or failed.
void ThenOnMain(std::shared_ptr<engine::Task> task, std::function<void(const engine::Task&)> continuation);
} // namespace NbTaskExtensions

namespace AsyncUtils {
/// Runs the action on a pool thread. Exceptions are logged, so the task always succeeds.
std::shared_ptr<engine::Task> TryTaskRun(std::function<void()> action);
} // namespace AsyncUtils

namespace ActionExtensions {
/// Wraps the action so that an exception is reported with `from`, the place that queued the action, and then rethrown.
std::function<void()> WithContextLogging(std::function<void()> action,
                                         std::source_location from = std::source_location::current());
} // namespace ActionExtensions
