/*
 * Resumes coroutines over many frames from one shared list. `Start` adds a routine and runs it up
 * to its first wait. Each later pass picks routines by the kind of their wait, asks `IsDue`, and
 * hands those that are due to `Run`, which records the next wait through `BeginWait`. Stopping
 * only sets a flag; the memory is freed at the end of a pass or by calling `FreeStopped`. Nothing
 * here locks, so all calls belong on one thread.
 */
#include "engine/core/Routine.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"

#include <algorithm>
#include <vector>

namespace engine {

struct RoutineHandle::State {
    Ref<Component> owner;
    // Only compared, never dereferenced, so `StopAllOf` can match it even when `owner` is null.
    const Component* ownerAddress = nullptr;
    Routine routine;
    std::vector<Routine::Handle> stack; ///< The started routine, the one it waits for, and so on. The last one runs.
    Wait wait;
    // Measured on the clock of the wait's kind: `Time::Now`, `Time::Real` or `stepClock`. Other
    // kinds leave an old value here.
    double dueAt = 0;
    std::uint64_t waitingSince = 0; ///< The frame in which the wait began.
    bool running = false;           ///< Whether its code is on the call stack right now.
    bool stopped = false;

    State(Component* owner, Routine routine) : owner(owner), ownerAddress(owner), routine(std::move(routine)) {}
};

namespace {

using State = RoutineHandle::State;
std::vector<std::shared_ptr<State>>& All() {
    static auto* all = new std::vector<std::shared_ptr<State>>;
    return *all;
}

double stepClock = 0;
/// The length of a step is a float, so twenty steps of 0.02 s add up to slightly less than 0.4 s.
constexpr double stepTolerance = 1e-4;

void BeginWait(State& state) {
    // Read before `wait` is overwritten: after a step wait, the next one counts from the old due
    // time. With steps of 0.02 s, a wait of 0.05 s from 0 wakes at 0.06, and a second one is due
    // at 0.10, not 0.11.
    const bool wokeInStep = state.wait.kind == Wait::Kind::Steps;
    state.wait = std::move(state.stack.back().promise().wait);
    state.waitingSince = Time::Frame();
    if (state.wait.kind == Wait::Kind::GameTime) state.dueAt = Time::Now() + state.wait.seconds;
    if (state.wait.kind == Wait::Kind::RealTime) state.dueAt = Time::Real() + state.wait.seconds;
    if (state.wait.kind != Wait::Kind::Steps) return;
    if (state.wait.seconds > stepTolerance) state.dueAt = (wokeInStep ? state.dueAt : stepClock) + state.wait.seconds;
    else state.dueAt = stepClock + Time::FixedStep();
}

bool IsDue(State& state) {
    switch (state.wait.kind) {
    case Wait::Kind::NextFrame: return Time::Frame() > state.waitingSince;
    case Wait::Kind::GameTime: return Time::Frame() > state.waitingSince && Time::Now() >= state.dueAt;
    case Wait::Kind::RealTime: return Time::Frame() > state.waitingSince && Time::Real() >= state.dueAt;
    case Wait::Kind::Condition: return Time::Frame() > state.waitingSince && state.wait.condition();
    // There is no frame check here, since one frame can contain several steps.
    case Wait::Kind::Steps: return stepClock + stepTolerance >= state.dueAt;
    case Wait::Kind::EndOfFrame: return true;
    }
    return true;
}

std::string OwnerName(const State& state) {
    return "Routine of " + (state.owner ? state.owner->DebugName() : std::string("a destroyed object"));
}

} // namespace

bool RoutineHandle::IsRunning() const {
    const auto current = state.lock();
    return current && !current->stopped;
}

void RoutineHandle::Stop() {
    // A routine that stops itself still runs on until it next suspends.
    if (const auto current = state.lock()) current->stopped = true;
}

void RoutineRunner::Run(const std::shared_ptr<State>& state) {
    state->running = true;
    while (!state->stopped && !state->stack.empty()) {
        Routine::Handle top = state->stack.back();
        top.resume();
        // Clearing `called` keeps the caller's next real wait from being taken for another call.
        if (Routine* called = std::exchange(top.promise().called, nullptr)) {
            state->stack.push_back(called->handle);
            continue;
        }
        if (!top.done()) {
            BeginWait(*state);
            break;
        }
        if (state->stack.size() == 1 && top.promise().error) {
            try {
                std::rethrow_exception(top.promise().error);
            } catch (...) {
                Log::CurrentException(OwnerName(*state));
            }
        }
        state->stack.pop_back(); // a routine that waited for this one resumes now, and rethrows any exception
    }
    state->running = false;
    // A finished routine counts as stopped, so that `FreeStopped` removes it.
    if (state->stack.empty()) state->stopped = true;
}

RoutineHandle RoutineRunner::Start(Component* owner, Routine routine) {
    // The routine's body never begins in this case, because a coroutine starts suspended.
    if (owner->IsDestroyed() || !owner->object->IsActive()) {
        Log::Error("A routine can't start on {}: its object is not active", owner->DebugName());
        return {};
    }
    owner->hasRoutines = true;
    auto state = std::make_shared<State>(owner, std::move(routine));
    state->stack.push_back(state->routine.handle);
    // Listed before it runs, so that a `StopAllOf` called during its first stretch of code reaches
    // it.
    All().push_back(state);
    Run(state);
    return RoutineHandle(state);
}

void RoutineRunner::StopAllOf(const Component* owner) {
    if (!owner->hasRoutines) return;
    for (const auto& state : All())
        if (state->ownerAddress == owner) state->stopped = true;
}

void RoutineRunner::ResumeWhere(bool (*chosen)(Wait::Kind)) {
    auto& all = All();
    const std::size_t count = all.size(); // new routines have already run up to their first wait
    for (std::size_t i = 0; i < count; ++i) {
        // The copy stays valid if the routine starts others and the list reallocates.
        const std::shared_ptr<State> state = all[i];
        if (state->stopped || state->running || !chosen(state->wait.kind)) continue;
        bool due = true;
        try {
            due = IsDue(*state);
        } catch (...) {
            Log::CurrentException(OwnerName(*state));
            state->stopped = true;
        }
        if (due && !state->stopped) Run(state);
        // Several waits that are shorter than a step can end within the same step.
        while (chosen(Wait::Kind::Steps) && !state->stopped && state->wait.kind == Wait::Kind::Steps && IsDue(*state))
            Run(state);
    }
    FreeStopped();
}

void RoutineRunner::FreeStopped() {
    // Destroying a state destroys its coroutine frame, which is only allowed while the coroutine
    // is suspended, so running ones stay until a later call.
    std::erase_if(All(), [](const auto& state) { return state->stopped && !state->running; });
}

void RoutineRunner::ResumeAfterUpdate() {
    ResumeWhere([](Wait::Kind kind) { return kind != Wait::Kind::EndOfFrame && kind != Wait::Kind::Steps; });
}
void RoutineRunner::ResumeAtEndOfFrame() {
    ResumeWhere([](Wait::Kind kind) { return kind == Wait::Kind::EndOfFrame; });
}
void RoutineRunner::CountStep() { stepClock += Time::FixedStep(); }
void RoutineRunner::ResumeInStep() {
    ResumeWhere([](Wait::Kind kind) { return kind == Wait::Kind::Steps; });
}
// Includes stopped routines that haven't been freed yet.
std::size_t RoutineRunner::Count() { return All().size(); }

} // namespace engine
