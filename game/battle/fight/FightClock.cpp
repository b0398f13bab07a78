#include "game/battle/fight/FightClock.h"

#include "engine/scene/Loop.h"
#include "game/battle/fight/MatchReset.h"
#include "game/battle/fight/Stepped.h"
#include "game/battle/match/GameControl.h"

#include <array>

namespace TDCore {
namespace {

constexpr int kindCount = static_cast<int>(StepOrder::PoolReturns) + 1;

constexpr std::size_t prefetchedTogether = 32;

std::int64_t steps = 0;
std::uint64_t lastFrame = 0; // the last frame that had a step
const MatchReset reset([] { steps = 0; });

} // namespace

/// All components of one kind, in the order they were spawned. Removing one leaves a gap until the next step begins.
struct FightClock::Kind {
    std::vector<Stepped*> members;
    std::size_t dueCount = 0; ///< Number of members when the step began.
    bool hasGaps = false;

    void BeginStep() {
        if (std::exchange(hasGaps, false)) {
            std::erase(members, nullptr);
            for (std::size_t i = 0; i < members.size(); ++i) members[i]->place = static_cast<int>(i);
        }
        dueCount = members.size();
    }

    /// Each loop prefetches the memory that the next loop reads, for many members at once.
    void PrefetchFrom(std::size_t first) const {
        const auto batch = std::span(members).subspan(first, std::min(prefetchedTogether, dueCount - first));
        for (const Stepped* member : batch) engine::ObjectMemory::Prefetch(member);
        for (const Stepped* member : batch)
            if (member != nullptr) member->PrefetchFields();
        for (const Stepped* member : batch)
            if (member != nullptr) member->PrefetchPointees();
    }

    void Walk(bool isCold) const {
        for (std::size_t i = 0; i < dueCount; ++i) {
            if (isCold && i % prefetchedTogether == 0) PrefetchFrom(i);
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
    // Never destroyed, since components may still leave it when the process exits.
    static auto* kinds = new std::array<Kind, kindCount>;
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
    const bool isFirstOfFrame = std::exchange(lastFrame, engine::Time::Frame()) != engine::Time::Frame();
    engine::RoutineRunner::CountStep();
    for (int order = 0; order < kindCount; ++order) KindOf(order).BeginStep();
    for (int order = 0; order < kindCount; ++order) {
        if (order == static_cast<int>(StepOrder::PoolReturns)) engine::RoutineRunner::ResumeInStep();
        KindOf(order).Walk(isFirstOfFrame);
    }
}

} // namespace TDCore
