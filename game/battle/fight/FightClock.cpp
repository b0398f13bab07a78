#include "game/battle/fight/FightClock.h"

#include "engine/scene/Loop.h"
#include "game/battle/fight/MatchReset.h"
#include "game/battle/fight/Stepped.h"
#include "game/battle/match/GameControl.h"

#include <array>

namespace TDCore {
namespace {

constexpr int kindCount = static_cast<int>(StepOrder::PoolReturns) + 1;

constexpr std::size_t lookAhead = 2;

std::int64_t steps = 0;
const MatchReset reset([] { steps = 0; });

} // namespace

/// All of one kind, in the order of their spawning. Who leaves makes a gap, which closes before the next step.
struct FightClock::Kind {
    std::vector<Stepped*> members;
    std::size_t dueCount = 0; ///< Those that were there when the step began.
    bool hasGaps = false;

    void BeginStep() {
        if (std::exchange(hasGaps, false)) {
            std::erase(members, nullptr);
            for (std::size_t i = 0; i < members.size(); ++i) members[i]->place = static_cast<int>(i);
        }
        dueCount = members.size();
    }

    const Stepped* At(std::size_t place) const { return place < dueCount ? members[place] : nullptr; }

    void Walk() const {
        for (std::size_t i = 0; i < dueCount; ++i) {
            if (const Stepped* ahead = At(i + 3 * lookAhead)) __builtin_prefetch(ahead);
            if (const Stepped* ahead = At(i + 2 * lookAhead)) ahead->PrefetchFields();
            if (const Stepped* ahead = At(i + lookAhead)) ahead->PrefetchPointees();
            Stepped* member = members[i];
            if (member == nullptr) continue;
            try {
                member->OnStep();
            } catch (...) {
                engine::Log::CurrentException(member->DebugName());
            }
        }
    }
};

const bool FightClock::runsWithTheLoop = (engine::Loop::Add(engine::Loop::Phase::FixedStep, Step), true);

FightClock::Kind& FightClock::KindOf(int order) {
    static auto* kinds = new std::array<Kind, kindCount>; // outlives whoever leaves at exit
    return (*kinds)[static_cast<std::size_t>(order)];
}

std::int64_t FightClock::Steps() { return steps; }
double FightClock::Now() { return static_cast<double>(steps) * engine::Time::FixedStep(); }

void FightClock::Add(Stepped& member) {
    Kind& kind = KindOf(static_cast<int>(member.order));
    member.place = static_cast<int>(kind.members.size());
    kind.members.push_back(&member);
}

void FightClock::Remove(Stepped& member) {
    Kind& kind = KindOf(static_cast<int>(member.order));
    kind.members[static_cast<std::size_t>(std::exchange(member.place, -1))] = nullptr;
    kind.hasGaps = true;
}

void FightClock::Step() {
    if (GameControl::IsGamePaused()) return;
    ++steps;
    engine::RoutineRunner::CountStep();
    for (int order = 0; order < kindCount; ++order) KindOf(order).BeginStep();
    for (int order = 0; order < kindCount; ++order) {
        if (order == static_cast<int>(StepOrder::PoolReturns)) engine::RoutineRunner::ResumeInStep();
        KindOf(order).Walk();
    }
}

} // namespace TDCore
