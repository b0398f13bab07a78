#pragma once

#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "services/Service.h"

#include <algorithm>

/// Waits in a routine until the condition holds, but at most `seconds` of real time. A frame never counts for more than
/// half a second, even if the device was suspended during it.
inline engine::UntilAwaiter WaitAtMost(float seconds, engine::Condition condition) {
    auto isOver = [seconds, condition = std::move(condition), waited = 0.0f]() mutable {
        waited += std::min(engine::Time::UnscaledDelta(), 0.5f);
        return condition.question() || waited > seconds;
    };
    return engine::Until(isOver);
}

/// Works like `WaitAtMost`, but counts game seconds and waits for at least one frame.
inline engine::Routine WaitUntilWithTimeout(engine::Condition condition, int seconds) {
    float timeRemaining = static_cast<float>(seconds);
    for (;;) {
        co_await engine::NextFrame();
        timeRemaining -= engine::Time::Delta();
        if (condition.question() || !(timeRemaining > 0)) co_return;
    }
}

template <class T> struct AnswerAwaiter : engine::UntilAwaiter {
    services::PendingAnswer<T> answer;
    services::Answer<T> await_resume() const {
        return answer->value_or(services::Answer<T>{std::nullopt, "no answer"});
    }
};
/// Waits for the answer to a request that has already been sent. To send one and wait for it, use `CallService`.
template <class T> AnswerAwaiter<T> WaitAtMost(float seconds, const services::PendingAnswer<T>& answer) {
    const auto isThere = [answer] { return answer->has_value(); };
    return {WaitAtMost(seconds, isThere), answer};
}
