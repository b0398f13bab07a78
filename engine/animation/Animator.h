#pragma once

#include "engine/animation/AnimatedValue.h"
#include "engine/animation/AnimatorStates.h"
#include "engine/scene/Component.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Plays the states of a file (see `AnimatorStates`) on its object and everything below it. States and parameters that
/// the file doesn't have are ignored, so that the same code can control figures with fewer animations. A state whose
/// clip is missing ends immediately and calls all its events, so that no code waits for them forever.
class Animator : public Component {
    struct Playing {
        const AnimationClip::Track* track;
        std::size_t value; // index in `values`
    };

    // The fields that every frame reads come first, so that they share cache lines.
    const AnimatorStates::State* state = nullptr;
    const AnimationClip* clip = nullptr; // the state's clip, or null
    double time = 0;                     // position in the clip, in seconds; includes repetitions
    std::vector<Playing> playing;
    std::vector<AnimatedValue> values;
    float stateSpeed = 1; // the current state's speed, which may come from a parameter
    bool begun = false;   // whether the events at the very beginning have been called or skipped
    bool mayGoOn = true;  // whether the transitions have to be checked again

public:
    bool inRealTime = false; ///< If true, uses real time, even if the game is paused.
    float speed = 1;
    std::string states; ///< The name of their file: "Tower" for "animations/Tower.xml".
    /// Clips that this object plays instead of others. Each key is the name of the clip that is replaced.
    std::map<std::string, std::string> clips;

    /// Sets a trigger. The transition that uses the trigger resets it.
    void SetTrigger(const std::string& name);
    void ResetTrigger(std::string_view name);
    void SetFlag(std::string_view name, bool on) { SetNumber(name, on); }
    void SetNumber(std::string_view name, float value);
    float Number(std::string_view name) const; ///< Returns 0 if the parameter was never set. Flags are 0 or 1.

    /// Switches to a state immediately, skipping `part` of its clip (0 to 1). Does nothing if there is no such state,
    /// or if the animator is inactive.
    void Play(std::string_view state, float part = 0);
    /// Restores the animated values, and starts in the first state.
    void Restart();

    /// Returns the name of the current state, or an empty string if no state is playing.
    const std::string& State() const;
    /// Returns how often this state's clip has played: 0.5 is its middle, 2.5 the middle of its third run.
    float Part() const;
    float Length() const; ///< In seconds, for the current state. 0 if its clip is missing.
    /// Returns the length in seconds of a clip, or of this object's replacement for it. Returns 0 if it is missing.
    float LengthOf(const std::string& clip) const;

    Event<const std::string& /*state*/> onEnter, onLeave;

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    struct Parameter {
        std::string name;
        float value;
    };

    bool Enter(const AnimatorStates::State& next, float part);
    void Bind(const AnimationClip& from);
    const AnimatorStates::State* NextByTransition();
    bool Holds(const AnimatorStates::Condition& condition) const;
    void Advance(float seconds);
    bool CallBetween(double from, double to, bool withStart);
    bool Call(const AnimationClip::Call& call);
    void Show();
    void RestoreAll();
    bool Loops() const;
    void ReadStateSpeed();

    const AnimatorStates* graph = nullptr;
    // Increases with every new state, to detect whether an event handler has switched to another one.
    unsigned entries = 0;
    std::vector<Parameter> parameters;
};

} // namespace engine
