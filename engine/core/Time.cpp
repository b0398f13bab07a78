/*
 * Advances game time by frames and fixed steps, and reads the system's clocks or a test's frozen
 * ones. Each frame calls `Advance` once, then `NextFixedStep` until it returns false, which puts
 * the frame's own time back.
 */
#include "engine/core/Time.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace engine {

void Time::SetScale(float newScale) { scale = std::max(newScale, 0.0f); }

void Time::Advance(double realSeconds) {
    ++frame;
    real += realSeconds;
    unscaledDelta = static_cast<float>(realSeconds);
    delta = frameDelta = unscaledDelta * scale;
    now = frameNow += delta;
    // The debt grows in scaled time, so a scale of 0 also halts the fixed steps.
    fixedDebt += delta;
}

bool Time::NextFixedStep() {
    // A step of 0 would never reduce the debt. With steps of 0.02 s, a debt of 0.05 s allows two
    // steps and leaves about 0.01 s for later frames.
    if (!(fixedStep > 0) || fixedDebt < fixedStep) {
        delta = frameDelta;
        now = frameNow;
        return false;
    }
    fixedDebt -= fixedStep;
    delta = fixedStep;
    now = fixedNow += fixedStep;
    return true;
}

namespace {
struct SetClock {
    bool set = false;
    std::int64_t utcTicks = 0;
    double steadySeconds = 0;
} testClock;
} // namespace

std::int64_t Clock::SystemUtcTicks() {
    if (testClock.set) return testClock.utcTicks;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return ticksAtUnixEpoch + std::chrono::duration_cast<std::chrono::nanoseconds>(sinceEpoch).count() / 100;
}

double Clock::SteadySeconds() {
    if (testClock.set) return testClock.steadySeconds;
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now); // unlike CLOCK_MONOTONIC, this includes the time that the device sleeps
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

void Clock::SetForTest(std::int64_t utcTicks, double steadySeconds) { testClock = {true, utcTicks, steadySeconds}; }
// Has no visible effect before `SetForTest`, which overwrites both values.
void Clock::AdvanceForTest(double seconds) {
    testClock.utcTicks += static_cast<std::int64_t>(seconds * ticksPerSecond);
    testClock.steadySeconds += seconds;
}
void Clock::EndTest() { testClock.set = false; }

} // namespace engine
