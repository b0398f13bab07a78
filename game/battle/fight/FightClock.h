#pragma once

#include <cstdint>

namespace TDCore {

class Stepped;

/// The clock of a fight. It advances with every fixed step of the engine, unless the match is paused. Each step runs
/// all `Stepped` components, kind by kind, and resumes routines that wait with `StepSeconds` or `NextStep`.
class FightClock {
public:
    /// Returns the number of steps since the match was reset, including the current one.
    static std::int64_t Steps();
    /// Returns the total length of these steps, in seconds.
    static double Now();

private:
    friend class Stepped;
    struct Kind;
    static Kind& KindOf(int order);
    static void Add(Stepped& member);
    static void Remove(Stepped& member);
    static void Step();
    static const bool runsWithTheLoop;
};

} // namespace TDCore
