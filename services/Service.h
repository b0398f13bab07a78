#pragma once

#include "services/Failure.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

/// Everything that the game reaches outside itself. Each folder is for one topic. A `Callback` runs on the main thread,
/// never inside the call.
namespace services {

/// The result of a service call, or the reason why it failed.
template <class T> struct Answer {
    std::optional<T> value;
    std::string error;
    Failure failure = Failure::Unreachable; ///< Only meaningful if there is no value.
    explicit operator bool() const { return value.has_value(); }
};
struct Nothing {}; ///< The result of calls that only report whether they succeeded.

template <class T> using Callback = std::function<void(const Answer<T>&)>;

/// The result of a service call, which is empty until it arrives. Routines can wait for it with `WaitAtMost`.
template <class T> using PendingAnswer = std::shared_ptr<std::optional<Answer<T>>>;
template <class T> PendingAnswer<T> Ask(const std::function<void(Callback<T>)>& question) {
    auto answer = std::make_shared<std::optional<Answer<T>>>();
    question([answer](const Answer<T>& given) { *answer = given; });
    return answer;
}

/// Failures that tests can simulate: a slow service, a failing one, or one that never answers.
struct Faults {
    double delaySeconds = 0; ///< How long each result is delayed, in real time.
    std::string error;       ///< If not empty, calls fail with this text.
    bool silent = false;     ///< Calls never get an answer.
};

/// A base class for services.
class Service {
public:
    virtual ~Service() = default;
    Faults faults;

protected:
    /// Runs `work` later and passes its result or error to `callback`. The simulated `faults` apply.
    template <class T> void Reply(Callback<T> callback, std::function<T()> work) {
        Later([this, callback = std::move(callback), work = std::move(work)] {
            Answer<T> answer{std::nullopt, faults.error};
            if (answer.error.empty()) {
                try {
                    answer.value = work();
                } catch (const std::exception& error) {
                    answer.error = error.what();
                }
            }
            if (callback) callback(answer);
        });
    }
    /// Runs `action` later on the main thread, never inside this call. Drops it if the service is silent.
    void Later(std::function<void()> action);
};

} // namespace services
