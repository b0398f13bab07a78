#pragma once

#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "services/Service.h"

#include <algorithm>

/// For routines: goes on when the condition holds, or after this many real seconds. A frame during which the
/// device stood still counts for half a second only.
inline engine::UntilAwaiter WaitAtMost(float seconds, engine::Condition condition) {
    auto isOver = [seconds, condition = std::move(condition), waited = 0.0f]() mutable {
        waited += std::min(engine::Time::UnscaledDelta(), 0.5f);
        return condition.question() || waited > seconds;
    };
    return engine::Until(isOver);
}

/// The same in game seconds. It waits for one frame at least.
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
/// For a question that was put earlier. Most ask and wait at once, with `CallService`.
template <class T> AnswerAwaiter<T> WaitAtMost(float seconds, const services::PendingAnswer<T>& answer) {
    const auto isThere = [answer] { return answer->has_value(); };
    return {WaitAtMost(seconds, isThere), answer};
}
