#pragma once

#include "engine/core/Task.h"
#include "game/core/singletons/SceneSingleton.h"

#include <functional>
#include <memory>
#include <source_location>

/// Runs what other threads hand to the main thread, once per frame. Queueing works before one exists.
class MainThreadDispatcher : public SceneSingleton<MainThreadDispatcher> {
public:
    /// Runs the action in the next frame. From any thread.
    static void Enqueue(std::function<void()> action, std::source_location from = std::source_location::current());
    /// The same after some game seconds. From the main thread only.
    static void Enqueue(std::function<void()> action, float delay,
                        std::source_location from = std::source_location::current());

    void OnCreate() override;
    void OnUpdate() override;
};

/// Ends one pass of the dispatcher over its queue without a word; what is left runs in the next frame.
class InvalidOperation : public std::logic_error {
public:
    using logic_error::logic_error;
};

namespace NbTaskExtensions {
/// Calls back on the main thread once the task is over, however it ended.
void ThenOnMain(std::shared_ptr<engine::Task> task, std::function<void(const engine::Task&)> continuation);
} // namespace NbTaskExtensions

namespace AsyncUtils {
/// Runs on a pool thread. A failure is logged, so the task always completes.
std::shared_ptr<engine::Task> TryTaskRun(std::function<void()> action);
} // namespace AsyncUtils

namespace ActionExtensions {
/// The action, with a report that names where it came from when it fails.
std::function<void()> WithContextLogging(std::function<void()> action,
                                         std::source_location from = std::source_location::current());
} // namespace ActionExtensions
