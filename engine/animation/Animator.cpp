/*
 * Runs a state machine that animates an object and calls timed events. On each update, `Advance`
 * takes transitions, moves the time and calls the events it passes, then `Show` writes the tracks'
 * values. `Enter` switches states: it connects the new tracks to entries in `values`, reuses those
 * of the previous state and restores what is no longer animated. Event handlers can play another
 * state or deactivate the object in the middle of this, so code that calls them compares `entries`
 * and `IsActive` afterwards and stops if something has changed.
 */
#include "engine/animation/Animator.h"

#include "engine/core/Log.h"
#include "engine/drawing/Audience.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<Animator> registeredAnimator;

void Animator::Describe(Fields& f) {
    Component::Describe(f);
    f("states", states)("clips", clips)("speed", speed)("inRealTime", inRealTime);
    // Listing these methods lets a clip's event call them, for example to set a trigger at a
    // certain time.
    f.Method("SetTrigger", this, &Animator::SetTrigger).Method("Restart", this, &Animator::Restart);
}

// ---------------------------------------------------------------- parameters

void Animator::SetNumber(std::string_view name, float value) {
    mayGoOn = true;
    // Loads the file here because a parameter can be set before the animator is enabled. `Restart`
    // keeps the parameters, so such a trigger still works in the first update.
    if (graph == nullptr) graph = AnimatorStates::Find(states);
    if (graph == nullptr || !graph->Knows(name)) return;
    constexpr std::size_t usual = 8;
    parameters.reserve(usual); // so that adding further parameters rarely moves them
    const auto found =
        std::find_if(parameters.begin(), parameters.end(), [name](auto& each) { return each.name == name; });
    if (found != parameters.end()) found->value = value;
    else parameters.push_back({std::string(name), value});
    // `Advance` uses the cached speed, which would otherwise stay outdated until the next state.
    if (state != nullptr && state->speed == name) stateSpeed = value;
}

float Animator::Number(std::string_view name) const {
    const auto found =
        std::find_if(parameters.begin(), parameters.end(), [name](auto& each) { return each.name == name; });
    return found != parameters.end() ? found->value : 0;
}

void Animator::SetTrigger(const std::string& name) { SetNumber(name, 1); }
void Animator::ResetTrigger(std::string_view name) { SetNumber(name, 0); }

// ---------------------------------------------------------------- states

const std::string& Animator::State() const {
    static const std::string none;
    return state != nullptr ? state->name : none;
}

float Animator::LengthOf(const std::string& name) const {
    const auto own = clips.find(name);
    return AnimationClip::LengthOf(own != clips.end() ? own->second : name);
}

// If a state names a clip, that clip alone decides the length, and a missing one gives 0. The
// state's own length counts if it names none.
float Animator::Length() const {
    if (state == nullptr) return 0;
    if (state->clip.empty()) return state->own.length;
    return clip != nullptr ? clip->length : 0;
}

// Needs a current state.
bool Animator::Loops() const { return state->own.loops || (clip != nullptr && clip->loops); }

float Animator::Part() const {
    const float length = Length();
    // A state without a length counts as played once, so that code waiting for its end goes on.
    return length > 0 ? static_cast<float>(time / length) : state != nullptr ? 1 : 0;
}

void Animator::Play(std::string_view name, float part) {
    if (graph == nullptr) graph = AnimatorStates::Find(states);
    const AnimatorStates::State* next = graph != nullptr ? graph->FindState(name) : nullptr;
    if (next != nullptr && IsActive() && Enter(*next, part)) Show();
}

void Animator::Restart() {
    RestoreAll();
    // Cleared before `Enter`, so that `onLeave` isn't called for the interrupted state.
    state = nullptr;
    clip = nullptr;
    // Looks the file up again, so a changed `states` takes effect here.
    graph = AnimatorStates::Find(states);
    if (graph != nullptr && !graph->states.empty() && IsActive() && Enter(graph->states.front(), 0)) Show();
}

void Animator::OnEnable() { Restart(); }
void Animator::OnDisable() {
    RestoreAll();
    state = nullptr;
}

/// Returns false if an event handler has switched to another state or deactivated the object.
bool Animator::Enter(const AnimatorStates::State& next, float part) {
    // If this entry is number 5 and a handler of `onLeave` plays another state, that one becomes
    // number 6. The numbers then differ, and this call must not overwrite the newer state.
    const unsigned entry = ++entries;
    if (state != nullptr) onLeave(state->name);
    if (entry != entries) return false;

    state = &next;
    ReadStateSpeed();
    mayGoOn = true;
    const auto own = clips.find(next.clip);
    clip = next.clip.empty() ? nullptr : AnimationClip::Find(own != clips.end() ? own->second : next.clip);
    // `Length` depends on `state` and `clip`, so both must be set by now.
    time = part * Length();
    begun = part > 0;
    playing.clear();
    // Must happen before `Bind`, which needs to know which values the previous state has left in
    // an animated condition.
    for (AnimatedValue& value : values) value.wasInUse = std::exchange(value.inUse, false);
    if (clip != nullptr) Bind(*clip);
    // Bound after the clip, so `Show` writes the state's own tracks last and they win if both
    // animate the same property.
    Bind(next.own);
    // Restores the values that the previous state has changed and the new one doesn't use.
    for (AnimatedValue& value : values)
        if (value.wasInUse && !value.inUse) value.Restore();
    onEnter(next.name);
    return entry == entries && IsActive();
}

void Animator::Bind(const AnimationClip& from) {
    if (!Audience::IsThere()) return; // if nobody is watching, only states and events matter
    for (const AnimationClip::Track& track : from.tracks) {
        auto value = std::find_if(values.begin(), values.end(),
                                  [&](const AnimatedValue& each) { return each.Is(track.path, track.property); });
        if (value == values.end()) value = values.emplace(values.end(), *object, track.path, track.property);
        // A value that the previous state was animating isn't at its original any more.
        // Remembering it now would make the animated value the new original, and the object would
        // drift with every change of state.
        if (!value->inUse && !value->wasInUse) value->Remember();
        value->inUse = true;
        // An index, because `values` can move its elements when it grows.
        playing.push_back({&track, static_cast<std::size_t>(value - values.begin())});
    }
}

void Animator::RestoreAll() {
    for (AnimatedValue& value : values)
        if (value.inUse) value.Restore();
    values.clear();
    playing.clear();
}

// A parameter that was never set counts as 0, so "is not set" holds for it. Both limits are
// exclusive.
bool Animator::Holds(const AnimatorStates::Condition& condition) const {
    using Test = AnimatorStates::Condition::Test;
    const float value = Number(condition.parameter);
    switch (condition.test) {
    case Test::IsSet: return value != 0;
    case Test::IsNotSet: return value == 0;
    case Test::Above: return value > condition.limit;
    case Test::Below: return value < condition.limit;
    }
    return false;
}

// Returns the first transition in the file's order that fits. Without a changed parameter or a new
// state the answer would stay the same, so `mayGoOn` saves the search in most frames.
const AnimatorStates::State* Animator::NextByTransition() {
    if (!std::exchange(mayGoOn, false)) return nullptr;
    for (const AnimatorStates::Transition& each : graph->transitions) {
        if (!each.from.empty() && each.from != state->name) continue;
        // Without a trigger, a transition to the current state would restart it again and again
        // while its conditions hold. With one, a restart is intended.
        if (each.trigger.empty() && each.to == state->name) continue;
        if (!each.trigger.empty() && Number(each.trigger) == 0) continue;
        if (!std::all_of(each.conditions.begin(), each.conditions.end(), [this](auto& one) { return Holds(one); }))
            continue;
        // Only the trigger of the chosen transition is reset. One that fits nothing yet stays set
        // and can take effect in a later state.
        if (!each.trigger.empty()) ResetTrigger(each.trigger);
        return graph->FindState(each.to);
    }
    return nullptr;
}

// ---------------------------------------------------------------- time

void Animator::OnUpdate() {
    if (state == nullptr) return;
    // Loads the animated values into the cache while time advances.
    for (const AnimatedValue& value : values) ObjectMemory::Prefetch(&value);
    Advance(inRealTime ? Time::UnscaledDelta() : Time::Delta());
    // Events may have disabled the animator, which clears `state`.
    if (IsActive() && state != nullptr) Show();
}

void Animator::ReadStateSpeed() {
    const auto parameter = std::ranges::find(parameters, state->speed, &Parameter::name);
    // A speed parameter that was never set means normal speed, not the 0 that `Number` would
    // return.
    stateSpeed = state->speed.empty() ? state->fixedSpeed : parameter != parameters.end() ? parameter->value : 1;
}

void Animator::Advance(float seconds) {
    // States that end immediately can lead to each other in a circle. After 20 changes, continue in the next frame.
    for (int changes = 0; changes < 20; ++changes) {
        if (const AnimatorStates::State* next = NextByTransition()) {
            if (!Enter(*next, 0)) return;
            continue;
        }
        const double length = Length();
        if (!state->time.empty()) {
            // A parameter drives the position directly, and no events are called. The limit keeps
            // a looping clip from wrapping to its start: a value of 1 in a clip of 2 seconds gives
            // 1.998.
            time = std::clamp(Number(state->time), 0.0f, 0.999f) * length;
            return;
        }
        const double from = time, speedNow = speed * stateSpeed, to = from + seconds * speedNow;
        const bool endsHere = !(length > 0 && Loops());
        const bool withStart = !std::exchange(begun, true);
        // Stops at the end: with length 0.4, going from 0.39 to 0.42 gives 0.4.
        time = endsHere ? std::min(to, std::max(from, length)) : to;
        // `CallBetween` comes first in the condition, so that events are called even if the state
        // goes on.
        if (!CallBetween(from, time, withStart) || !endsHere || to < length) return;
        if (state->next.empty()) return;
        // The remaining time belongs to the next state.
        seconds = speedNow > 0 ? static_cast<float>((to - length) / speedNow) : 0;
        // `AnimatorStates::Read` has checked that this state exists.
        if (!Enter(*graph->FindState(state->next), 0)) return;
    }
}

/// Calls the events between two times, once for each time that a loop passes them. Returns false if one of them has
/// switched to another state or deactivated the object.
bool Animator::CallBetween(double from, double to, bool withStart) {
    const double length = Length();
    const auto callAll = [&](const AnimationClip& source) {
        // Without a length, there is no time to wait for, so all events are called at the beginning.
        const bool atOnce = length <= 0;
        const int rounds = length > 0 && Loops() ? static_cast<int>(to / length) : 0;
        for (int round = length > 0 ? static_cast<int>(from / length) : 0; round <= rounds; ++round)
            for (const AnimationClip::Call& call : source.calls) {
                const double due = call.time + round * length;
                // The start is excluded and the end included, so consecutive frames neither repeat
                // nor miss an event. In a loop of 0.4 seconds, going from 0.5 to 1.15 covers
                // rounds 1 and 2 and calls an event at 0.3 twice, at 0.7 and 1.1. `withStart` adds
                // events at the very beginning.
                const bool isDue = atOnce ? withStart : (due > from && due <= to) || (withStart && due == from);
                if (isDue && !Call(call)) return false;
            }
        return true;
    };
    return (clip == nullptr || callAll(*clip)) && callAll(state->own);
}

bool Animator::Call(const AnimationClip::Call& call) {
    const unsigned entry = entries;
    try {
        const auto components = object->Components();
        // Stops at the first component that has the method. An exception from it is logged below,
        // and the animation goes on.
        if (std::none_of(components.begin(), components.end(),
                         [&](auto* each) { return each->CallMethod(call.method, call.argument); }))
            Log::Warning("{}: no component has the method {}", DebugName(), call.method);
    } catch (...) {
        Log::CurrentException(DebugName() + " " + call.method);
    }
    return entry == entries && IsActive();
}

void Animator::Show() {
    const double length = Length();
    // `time` keeps counting across repetitions, so it has to be wrapped: 1.0 in a loop of 0.4
    // seconds is 0.2.
    const auto place = static_cast<float>(length > 0 && Loops() ? std::fmod(time, length) : time);
    for (std::size_t i = 0; i < playing.size(); ++i) { // by index, since a flag may deactivate this very object
        const AnimationClip::Track& track = *playing[i].track;
        values[playing[i].value].Write(track.ValueAt(place), track.KeyAt(place).text);
    }
}

} // namespace engine
