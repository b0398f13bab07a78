#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// Who moves when within a step of the fight. Routines that wait in steps go on after the traps.
enum class StepOrder : std::uint8_t { Drivers, Resources, WaveClock, Creeps, Buffs, Towers, Shots, Traps, PoolReturns };

/// A component that takes part in the fight: it gets `OnStep` in every fixed step in which the match isn't paused.
/// Those of one kind follow each other in the order of their spawning, and what a step spawns begins in the next one.
class Stepped : public engine::Component {
public:
    explicit Stepped(StepOrder order) : order(order) {}
    ~Stepped() override { Leave(); }

    virtual void OnStep() = 0;

    // Between two frames most of a fight drops out of the processor's caches. So the clock lets those whose turn comes
    // soon ask for their memory: first for their own fields, a little later for what these point to.
    virtual void PrefetchFields() const {}
    virtual void PrefetchPointees() const {}

    // Who overrides these calls them too.
    void OnEnable() override { Join(); }
    void OnDisable() override { Leave(); }

protected:
    /// From the beginning of one field to the end of a later one.
    template <class A, class B> static void Prefetch(const A& first, const B& last) {
        const auto from = reinterpret_cast<std::uintptr_t>(&first), to = reinterpret_cast<std::uintptr_t>(&last + 1);
        constexpr std::size_t line = engine::ObjectMemory::lineBytes;
        for (auto at = from / line * line; at < to; at += line)
            engine::ObjectMemory::Prefetch(reinterpret_cast<const void*>(at));
    }
    /// Before it is first enabled.
    void SetStepOrder(StepOrder newOrder) { order = newOrder; }

private:
    friend class FightClock;
    void Join();
    void Leave();

    StepOrder order;
    int place = -1; ///< Among those of its kind.
};

} // namespace TDCore
