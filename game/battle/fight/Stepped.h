#pragma once

#include "engine/scene/Component.h"

namespace TDCore {

/// The order in which the kinds of components run within a step. Routines that wait for steps continue after the traps.
enum class StepOrder : std::uint8_t { Drivers, Resources, WaveClock, Creeps, Buffs, Towers, Shots, Traps, PoolReturns };

/// A component that takes part in the fight: `OnStep` runs in every fixed step in which the match isn't paused.
/// Components of one kind run in the order they were spawned. A component that is spawned during a step runs from the
/// next step on.
class Stepped : public engine::Component {
public:
    explicit Stepped(StepOrder order) : order(order) {}
    ~Stepped() override { Leave(); }

    virtual void OnStep() = 0;

    // Between two frames, most of a fight's data drops out of the processor's caches. So the clock lets components
    // prefetch their memory shortly before their turn: first their own fields, and a little later what these point to.
    virtual void PrefetchFields() const {}
    virtual void PrefetchPointees() const {}

    // Overrides must call these.
    void OnEnable() override { Join(); }
    void OnDisable() override { Leave(); }

protected:
    /// Prefetches everything from the field `first` to the end of the field `last`.
    template <class A, class B> static void Prefetch(const A& first, const B& last) {
        const auto from = reinterpret_cast<std::uintptr_t>(&first), to = reinterpret_cast<std::uintptr_t>(&last + 1);
        constexpr std::size_t line = engine::ObjectMemory::lineBytes;
        for (auto at = from / line * line; at < to; at += line)
            engine::ObjectMemory::Prefetch(reinterpret_cast<const void*>(at));
    }
    /// Call this before the component is first enabled.
    void SetStepOrder(StepOrder newOrder) { order = newOrder; }

private:
    friend class FightClock;
    void Join();
    void Leave();

    StepOrder order;
    int place = -1; ///< Index among the components of its kind, or -1 while disabled.
};

} // namespace TDCore
