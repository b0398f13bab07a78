/*
 * Reads an animator's states and transitions from XML and checks that they fit together. `Read`
 * first collects them all, then goes through them again to verify the names of states and to list
 * the parameters in use. An `Animator` relies on both: it looks up states by name, and ignores
 * parameters that `Knows` doesn't find. A file that refers to an unknown state throws, so
 * `AnimationFile` logs it and returns no graph.
 */
#include "engine/animation/AnimatorStates.h"

#include "engine/animation/AnimationFile.h"
#include "engine/core/Text.h"

#include <algorithm>

namespace engine {
namespace {

// "armed" tests for a value other than 0, "!armed" for 0, and "health < 3" gives the parameter
// "health", `Below` and the limit 3.
AnimatorStates::Condition ReadCondition(std::string_view text) {
    using Test = AnimatorStates::Condition::Test;
    text = text::Trim(text);
    if (text.starts_with('!')) return {std::string(text::Trim(text.substr(1))), Test::IsNotSet};
    const std::size_t sign = text.find_first_of("<>");
    if (sign == std::string_view::npos) return {std::string(text), Test::IsSet};
    return {std::string(text::Trim(text.substr(0, sign))), text[sign] == '>' ? Test::Above : Test::Below,
            static_cast<float>(text::ParseDouble(text::Trim(text.substr(sign + 1))))};
}

AnimatorStates::State ReadState(const pugi::xml_node& element) {
    AnimatorStates::State state{.name = element.attribute("name").value(),
                                .clip = element.attribute("clip").value(),
                                .next = element.attribute("next").value(),
                                .time = element.attribute("time").value(),
                                .own = AnimationClip::Read(element)};
    const std::string_view speed = element.attribute("speed").value();
    // Digits and dots are a fixed speed, and so is a missing attribute, which gives 1. Anything
    // else is the name of a parameter.
    if (speed.find_first_not_of("0123456789.") == std::string_view::npos)
        state.fixedSpeed = element.attribute("speed").as_float(1);
    else state.speed = speed;
    return state;
}

} // namespace

AnimatorStates AnimatorStates::Read(const pugi::xml_node& element) {
    AnimatorStates graph;
    // The order matters: an animator starts in the first state, and takes the first transition
    // that fits.
    for (const pugi::xml_node& child : element.children("state")) graph.states.push_back(ReadState(child));
    for (const pugi::xml_node& child : element.children("go")) {
        Transition transition{
            child.attribute("from").value(), child.attribute("to").value(), child.attribute("on").value(), {}};
        if (const auto conditions = child.attribute("if"))
            for (const std::string_view condition : text::Split(conditions.value(), ','))
                transition.conditions.push_back(ReadCondition(condition));
        graph.transitions.push_back(std::move(transition));
    }

    // Runs after all states are read, so that a state can refer to one further down. An empty name
    // means that none is given.
    const auto checkState = [&](const std::string& name) {
        if (!name.empty() && graph.FindState(name) == nullptr) throw std::runtime_error("there is no state " + name);
    };
    // Lists a parameter once, however often it is used.
    const auto note = [&](const std::string& parameter) {
        if (!parameter.empty() && !graph.Knows(parameter)) graph.parameters.push_back(parameter);
    };
    for (const State& state : graph.states) {
        checkState(state.next);
        note(state.speed);
        note(state.time);
    }
    for (const Transition& transition : graph.transitions) {
        checkState(transition.from);
        checkState(transition.to);
        note(transition.trigger);
        for (const Condition& condition : transition.conditions) note(condition.parameter);
    }
    return graph;
}

// The pointer leads into `states`, so that list must not change while an animator holds it.
const AnimatorStates::State* AnimatorStates::FindState(std::string_view name) const {
    const auto found =
        std::find_if(states.begin(), states.end(), [name](const State& state) { return state.name == name; });
    return found != states.end() ? &*found : nullptr;
}

bool AnimatorStates::Knows(std::string_view parameter) const {
    return std::find(parameters.begin(), parameters.end(), parameter) != parameters.end();
}

const AnimatorStates* AnimatorStates::Find(const std::string& name) {
    return AnimationFile<AnimatorStates>::Find(name, "animator");
}

} // namespace engine
