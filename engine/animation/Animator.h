#pragma once

#include "engine/animation/AnimatedValue.h"
#include "engine/animation/AnimatorStates.h"
#include "engine/scene/Component.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Plays the states of a file (see `AnimatorStates`) on its object and what is below it. Names that the file doesn't
/// use are ignored, so that one piece of code can drive figures that can do less. A state whose clip is missing ends at
/// once, with all its events, so that nobody waits for it in vain.
class Animator : public Component {
    struct Playing {
        const AnimationClip::Track* track;
        std::size_t value; // in `values`
    };

    // First what every frame reads.
    const AnimatorStates::State* state = nullptr;
    const AnimationClip* clip = nullptr; // of the state, or none
    double time = 0;                     // seconds in this state
    std::vector<Playing> playing;
    std::vector<AnimatedValue> values;
    float stateSpeed = 1; // as the state or its parameter says
    bool begun = false;   // the events at its very beginning were called
    bool mayGoOn = true;  // the state or a parameter has changed since the transitions were asked

public:
    bool inRealTime = false; ///< Whatever the game's time does.
    float speed = 1;
    std::string states;                       ///< "Tower" is "animations/Tower.xml".
    std::map<std::string, std::string> clips; ///< Clips that this object has in the place of others.

    /// A trigger waits until a state uses it up.
    void SetTrigger(const std::string& name);
    void ResetTrigger(std::string_view name);
    void SetFlag(std::string_view name, bool on) { SetNumber(name, on); }
    void SetNumber(std::string_view name, float value);
    float Number(std::string_view name) const; ///< 0 when nobody has set it. Flags are 0 or 1.

    /// Goes to a state at once; `part` is how much of its clip has passed. Nothing when there is no such state.
    void Play(std::string_view state, float part = 0);
    /// Begins anew in the first state, with everything as it rests.
    void Restart();

    const std::string& State() const; ///< Empty before the first frame.
    float
    Part() const; ///< How often the clip of this state has passed: 0.5 is its middle, 2.5 the middle of its third time.
    float Length() const; ///< Seconds of the state's clip. 0 when it is missing.
    /// Seconds of a clip, as this object has it. 0 when it is missing.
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
    unsigned entries = 0; // grows with every state: tells whether a call has changed it
    std::vector<Parameter> parameters;
};

} // namespace engine
