/*
 * Adds the steady clock's progress to the last time that was set, and compares that progress with
 * the system clock's to notice when one of them has jumped.
 */
#include "game/core/time/NetworkClock.h"

#include "engine/core/Log.h"

#include <cmath>

using engine::Clock;
using engine::DateTime;

namespace {
constexpr double largestDisagreement = 5 * 60; // seconds
}

double NetworkClock::SecondsSinceSet() const { return Clock::SteadySeconds() - steadyAtAnchor; }

void NetworkClock::Set(DateTime utcNow) {
    utcAtAnchor = lastAnswer = utcNow;
    systemAtAnchor = {Clock::SystemUtcTicks()};
    steadyAtAnchor = Clock::SteadySeconds();
    doubtful = false;
}

DateTime NetworkClock::Now() {
    const DateTime system{Clock::SystemUtcTicks()};
    if (!IsSet()) return system;
    const double steadySpan = SecondsSinceSet();
    const double systemSpan = system.SecondsSince(systemAtAnchor);
    if (std::abs(systemSpan - steadySpan) > largestDisagreement) {
        if (!doubtful) engine::Log::Warning("[NetworkInfo] Detected unusual variance in system time.");
        doubtful = true;
        // If the system clock is moved an hour ahead, the spans differ by 3600 seconds, so the
        // last answer is repeated until they agree again or Set is called.
        return lastAnswer;
    }
    doubtful = false;
    return lastAnswer = utcAtAnchor.AddSeconds(steadySpan);
}
