#pragma once

#include "services/Failure.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

/// What the game reaches outside itself. Each folder has one service: an interface in the game's words and what fills
/// it on this machine alone. Every answer arrives on the main thread, in a later frame than the question.
namespace services {

/// An answer, or why there is none.
template <class T> struct Answer {
    std::optional<T> value;
    std::string error;
    Failure failure = Failure::Unreachable; ///< Says something only when there is no value.
    explicit operator bool() const { return value.has_value(); }
};
struct Nothing {}; ///< For answers that only say whether something worked.

template <class T> using Callback = std::function<void(const Answer<T>&)>;

/// An answer that is still to come. The game's routines wait for it with `CallService`.
template <class T> using PendingAnswer = std::shared_ptr<std::optional<Answer<T>>>;
template <class T> PendingAnswer<T> Ask(const std::function<void(Callback<T>)>& question) {
    auto answer = std::make_shared<std::optional<Answer<T>>>();
    question([answer](const Answer<T>& given) { *answer = given; });
    return answer;
}

/// The outside world as a test wants it: slow, failing, or never answering.
struct Faults {
    double delaySeconds = 0; ///< Real time.
    std::string error;       ///< Every question fails with this text, unless it is empty.
    bool silent = false;     ///< No question is ever answered.
};

/// Base of all services.
class Service {
public:
    virtual ~Service() = default;
    Faults faults;

protected:
    /// Calls back in a later frame with what `work` gives, or with its failure, as the trouble of the moment has it.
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
    /// Runs in a later frame, on the main thread; never while the service is silent.
    void Later(std::function<void()> action);
};

} // namespace services
