#pragma once

#include "game/tutorial/lessons/MenuTutorial.h"

#include <stdexcept>

/// An event of a lesson, with everything that its effect needs.
struct LessonEvent {
    MenuTutorial& lesson;
    const TutorialDB::TutorialEvent& script;
    const ScriptParams& params;
    MenuTutorial::Subject subject;
};

/// Thrown by an event's effect if the menu doesn't show what the event is about.
struct NothingToShow : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What the events of lessons do. Each file registers its effects in a table:
///
///     const LessonEffects effects{LessonEffects::Kind::Rule, {{Type::ForceGame, &ForceGame}}};
class LessonEffects {
public:
    enum class Kind { Rule, Screen };
    using Effect = void (*)(const LessonEvent& event);

    LessonEffects(Kind kind, std::initializer_list<std::pair<TutorialDB::TutorialEventType, Effect>> effects);

    /// Runs the event's effect. If a `Screen` effect of a visual lesson fails, the player can't do what the step waits
    /// for, so the lesson skips the step.
    static void HandleEventParameters(const LessonEvent& event);
    static bool IsOnScreen(TutorialDB::TutorialEventType type);
};
