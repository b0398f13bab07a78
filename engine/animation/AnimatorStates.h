#pragma once

#include "engine/animation/AnimationClip.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// What an animator can show, and when it goes from one to the other. Files lie below "animations/":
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
/// - The first state is where it begins. `next` follows when the clip has ended.
/// - `on` waits for a trigger and uses it up. `if` asks for flags and numbers, all of them. Without `from` it holds in
///   every state, except that `if` alone doesn't lead from a state into itself.
/// - A state's speed is a number or the parameter that gives it. With `time="Swing"` a parameter from 0 to 1 moves the
///   clip to and fro.
/// - A state may have events beside those of its clip, or its own movements instead of a clip.
struct AnimatorStates {
    struct State {
        std::string name, clip, next;
        std::string speed, time; ///< Parameters, or none.
        float fixedSpeed = 1;
        AnimationClip own; ///< What stands in the state itself.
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
    std::vector<std::string> parameters; ///< All names that are asked for.

    const State* FindState(std::string_view name) const;
    bool Knows(std::string_view parameter) const;

    static const AnimatorStates* Find(const std::string& name);
    static AnimatorStates Read(const pugi::xml_node& element);
};

} // namespace engine
