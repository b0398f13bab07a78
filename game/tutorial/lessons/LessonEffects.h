#pragma once

#include "game/tutorial/lessons/MenuTutorial.h"

#include <stdexcept>

/// One run of an event of a lesson.
struct LessonEvent {
    MenuTutorial& lesson;
    const TutorialDB::TutorialEvent& script;
    const ScriptParams& params;
    MenuTutorial::Subject subject;
};

/// An event throws it when the menu doesn't show what it is about.
struct NothingToShow : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// What the events of lessons do. A file enrols its share as a table:
///
///     const LessonEffects gifts{LessonEffects::Kind::Rule, {{GrantGems, &GiveGems}}};
class LessonEffects {
public:
    enum class Kind { Rule, Screen };
    using Effect = void (*)(const LessonEvent& event);

    LessonEffects(Kind kind, std::initializer_list<std::pair<TutorialDB::TutorialEventType, Effect>> effects);

    /// Where one of the screen fails, the player couldn't do what its step waits for: the lesson passes it over.
    static void HandleEventParameters(const LessonEvent& event);
    static bool IsOnScreen(TutorialDB::TutorialEventType type);
};
