#pragma once

#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "services/Service.h"

#include <algorithm>

/// For routines of the start: goes on when the condition holds, or after this many seconds. A frame during which the
/// device stood still counts for half a second only.
inline engine::UntilAwaiter AtMost(float seconds, engine::Condition condition) {
    auto isOver = [seconds, condition = std::move(condition), waited = 0.0f]() mutable {
        waited += std::min(engine::Time::UnscaledDelta(), 0.5f);
        return condition.question() || waited > seconds;
    };
    return engine::Until(isOver);
}
/// Goes on when a service has answered, or after this many seconds.
template <class T> engine::UntilAwaiter AtMost(float seconds, const services::Awaited<T>& answer) {
    const auto isThere = [answer] { return answer->has_value(); };
    return AtMost(seconds, isThere);
}
