#pragma once

#include <cstdint>

namespace engine {

/// The time of the frame loop. For dates, see `Clock`.
class Time {
public:
    /// Returns the seconds of game time since the last frame, or 0 while the time scale is 0. Inside a fixed step,
    /// returns the step's length.
    static float Delta() { return delta; }
    /// Returns the real seconds since the last frame, whatever the time scale. With a window, this is at most 1/3.
    static float UnscaledDelta() { return unscaledDelta; }
    /// Returns the seconds of game time since the start, as a double so that a long session doesn't lose precision.
    /// Inside a fixed step, returns the time of that step, which doesn't depend on the frame rate.
    static double Now() { return now; }
    /// Returns the sum of `UnscaledDelta` for all frames since the start.
    static double Real() { return real; }
    static std::uint64_t Frame() { return frame; }

    static float Scale() { return scale; }
    static void SetScale(float newScale);

    /// Returns the length of a fixed step in seconds of game time.
    static float FixedStep() { return fixedStep; }
    static void SetFixedStep(float seconds) { fixedStep = seconds; }
    /// Returns how far this frame lies between the last fixed step and the next one, from 0 to 1. Use it to draw smooth
    /// movements of objects that move in fixed steps.
    static float StepFraction() { return fixedStep > 0 ? static_cast<float>(fixedDebt / fixedStep) : 0; }

private:
    friend class Loop;
    /// Begins a frame, `realSeconds` after the last one.
    static void Advance(double realSeconds);
    /// Moves the time to the next fixed step that is due. Returns false, and restores the frame's time, if none is due.
    static bool NextFixedStep();

    inline static float delta = 0, frameDelta = 0, unscaledDelta = 0, scale = 1, fixedStep = 0.02f;
    inline static double now = 0, frameNow = 0, fixedNow = 0, real = 0, fixedDebt = 0;
    inline static std::uint64_t frame = 0;
};

/// Reads the system's clocks, unless a test has set the time. Ticks are 100 ns, counted from the year 1 in UTC.
class Clock {
public:
    static constexpr std::int64_t ticksPerMillisecond = 10'000;
    static constexpr std::int64_t ticksPerSecond = 10'000'000;
    static constexpr std::int64_t ticksPerMinute = 60 * ticksPerSecond;
    static constexpr std::int64_t ticksPerHour = 60 * ticksPerMinute;
    static constexpr std::int64_t ticksPerDay = 24 * ticksPerHour;
    static constexpr std::int64_t ticksAtUnixEpoch = 621'355'968'000'000'000;

    /// Returns the device's time, which the player may have set wrong.
    static std::int64_t SystemUtcTicks();
    /// Returns a number of seconds that only ever increases, even while the device sleeps.
    static double SteadySeconds();

    /// For tests: sets both clocks to these values and stops them. `AdvanceForTest` moves them.
    static void SetForTest(std::int64_t utcTicks, double steadySeconds);
    static void AdvanceForTest(double seconds);
    static void EndTest();
};

/// A repeating timer. `Passed` returns true once per interval, and carries any excess time over to the next one.
class Timer {
public:
    bool Passed(float interval) {
        elapsed += Time::Delta();
        if (!(elapsed >= interval)) return false;
        elapsed = interval > 0 ? elapsed - interval : 0;
        return true;
    }
    float elapsed = 0;
};

} // namespace engine
