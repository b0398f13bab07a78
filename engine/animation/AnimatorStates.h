#pragma once

#include "engine/animation/AnimationClip.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The states that an animator can play, and the transitions between them. The files are in "animations/":
///
///     <animator>
///         <state name="Idle" clip="Tower/Idle"/>
///         <state name="Attack" clip="Tower/Attack" next="Idle" speed="AttackSpeed"/>
///         <state name="Gone"> <scale keys="0 1, 0.3 0"/> <event time="0.3" call="Hide"/> </state>
///         <go on="Attack" to="Attack"/>
///         <go if="Destroyed" to="Gone"/>
///         <go from="Gone" if="!Destroyed, Speed > 0.5" to="Idle"/>
///     </animator>
///
/// - The animator begins in the first state. When a state's clip has ended, its `next` state follows.
/// - `on` waits for a trigger and resets it. `if` lists conditions on flags and numbers, all of which must be true.
/// - Without `from`, a transition applies to every state. Without `on`, it never leads from a state to itself.
/// - A state's speed is a number, or the name of a parameter that contains the number.
/// - With `time="Swing"`, the parameter Swing sets the position in the clip, from 0 to 1.
/// - A state may have events in addition to those of its clip, or tracks of its own instead of a clip.
struct AnimatorStates {
    struct State {
        std::string name, clip, next;
        std::string speed, time; ///< Names of parameters, or empty.
        float fixedSpeed = 1;
        AnimationClip own; ///< The tracks and events inside the state's element.
    };
    struct Condition {
        std::string parameter;
        enum class Test { IsSet, IsNotSet, Above, Below } test = Test::IsSet;
        float limit = 0;
    };
    struct Transition {
        std::string from, to, trigger;
        std::vector<Condition> conditions;
    };

    std::vector<State> states;
    std::vector<Transition> transitions;
    std::vector<std::string> parameters; ///< The names of all parameters that the states and transitions use.

    const State* FindState(std::string_view name) const;
    bool Knows(std::string_view parameter) const;

    static const AnimatorStates* Find(const std::string& name);
    static AnimatorStates Read(const pugi::xml_node& element);
};

} // namespace engine
