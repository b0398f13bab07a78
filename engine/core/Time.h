#pragma once

#include <cstdint>

namespace engine {

/// The time of the frame loop. Dates come from `Clock`.
class Time {
public:
    /// Seconds of game time since the last frame; 0 while the game stands still. Inside a fixed step, its length.
    static float Delta() { return delta; }
    /// Real seconds since the last frame, whatever the time scale.
    static float UnscaledDelta() { return unscaledDelta; }
    /// Game seconds since the start. Double, so that a long session doesn't lose precision. Fixed steps have their own
    /// place in time, the same whatever the frames are.
    static double Now() { return now; }
    /// Real seconds since the start, as of this frame.
    static double Real() { return real; }
    static std::uint64_t Frame() { return frame; }

    static float Scale() { return scale; }
    static void SetScale(float newScale);

    /// Length of a fixed step in game seconds.
    static float FixedStep() { return fixedStep; }
    static void SetFixedStep(float seconds) { fixedStep = seconds; }
    /// How far this frame lies between the last fixed step and the next one, 0 to 1: what moves in steps is drawn
    /// there.
    static float StepFraction() { return fixedStep > 0 ? static_cast<float>(fixedDebt / fixedStep) : 0; }

private:
    friend class Loop;
    /// Begins a frame that follows the last one by this many real seconds.
    static void Advance(double realSeconds);
    /// Goes to the next fixed step that is due, or back to the frame when there is none.
    static bool NextFixedStep();

    inline static float delta = 0, frameDelta = 0, unscaledDelta = 0, scale = 1, fixedStep = 0.02f;
    inline static double now = 0, frameNow = 0, fixedNow = 0, real = 0, fixedDebt = 0;
    inline static std::uint64_t frame = 0;
};

/// The only place that reads the system's clock. Ticks are 100 ns since the year 1, UTC.
class Clock {
public:
    static constexpr std::int64_t ticksPerMillisecond = 10'000;
    static constexpr std::int64_t ticksPerSecond = 10'000'000;
    static constexpr std::int64_t ticksPerMinute = 60 * ticksPerSecond;
    static constexpr std::int64_t ticksPerHour = 60 * ticksPerMinute;
    static constexpr std::int64_t ticksPerDay = 24 * ticksPerHour;
    static constexpr std::int64_t ticksAtUnixEpoch = 621'355'968'000'000'000;

    /// The device's idea of now. Its owner can set it wrong; the game's own clock corrects it.
    static std::int64_t SystemUtcTicks();
    /// Seconds that only ever go forward, also while the device sleeps.
    static double SteadySeconds();

    /// For tests: both clocks stand at these values and advance by hand.
    static void SetForTest(std::int64_t utcTicks, double steadySeconds);
    static void AdvanceForTest(double seconds);
    static void EndTest();
};

/// Says once per interval that it has passed; time that was too much counts for the next one.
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
