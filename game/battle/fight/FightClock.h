#pragma once

#include <cstdint>

namespace TDCore {

class Stepped;

/// The one time of a fight. It takes a step with every fixed step of the engine, unless the match is paused: first all
/// that are `Stepped`, kind by kind, and among them the routines that wait with `StepSeconds` or `NextStep`.
class FightClock {
public:
    /// Steps since the match was reset, the running one included.
    static std::int64_t Steps();
    /// The same in seconds.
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
