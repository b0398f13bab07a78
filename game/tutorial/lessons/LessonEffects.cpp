/*
 * Keeps a table of effects by event type and runs the one that a lesson's event asks for.
 * Constructing a LessonEffects object fills the table.
 */
#include "game/tutorial/lessons/LessonEffects.h"

#include <map>

static auto& EnrolledLessonEffects() {
    // Created on first use, so that static objects in other source files can register whatever
    // their initialization order.
    static std::map<TutorialDB::TutorialEventType, std::pair<LessonEffects::Kind, LessonEffects::Effect>> all;
    return all;
}

LessonEffects::LessonEffects(Kind kind,
                             std::initializer_list<std::pair<TutorialDB::TutorialEventType, Effect>> effects) {
    for (const auto& [type, effect] : effects) EnrolledLessonEffects()[type] = {kind, effect};
}

void LessonEffects::HandleEventParameters(const LessonEvent& event) {
    const std::string_view name = engine::NameOf(event.script.eventType);
    try {
        // An unregistered type makes `at` throw. That is logged below, but skips nothing, because
        // IsOnScreen returns false for it.
        return EnrolledLessonEffects().at(event.script.eventType).second(event);
    } catch (const NothingToShow& missing) {
        engine::Log::Info("{}: {}", name, missing.what());
    } catch (...) {
        engine::Log::CurrentException(fmt::format("{} in {}", name, event.lesson.Script().name));
    }
    if (IsOnScreen(event.script.eventType) && event.lesson.isVisual) event.lesson.SkipStep();
}

bool LessonEffects::IsOnScreen(TutorialDB::TutorialEventType type) {
    const auto found = EnrolledLessonEffects().find(type);
    return found != EnrolledLessonEffects().end() && found->second.first == Kind::Screen;
}
