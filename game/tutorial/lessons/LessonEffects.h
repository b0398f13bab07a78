#pragma once

#include "game/tutorial/lessons/MenuTutorial.h"

/// One run of an event of a lesson.
struct LessonEvent {
    MenuTutorial& lesson;
    const TutorialDB::TutorialEvent& script;
    const ScriptParams& params;
    MenuTutorial::Subject subject;
};

/// What the events of lessons do. A file enrols its share as a table:
///
///     const LessonEffects gifts{LessonEffects::Kind::Rule, {{GrantGems, &GiveGems}}};
class LessonEffects {
public:
    enum class Kind { Rule, Screen };
    using Effect = void (*)(const LessonEvent& event);

    LessonEffects(Kind kind, std::initializer_list<std::pair<TutorialDB::TutorialEventType, Effect>> effects);

    /// An event that fails is logged, and the lesson goes on.
    static void HandleEventParameters(const LessonEvent& event);
    static bool IsOnScreen(TutorialDB::TutorialEventType type);
};
