/*
 * Loads the lessons on the catalog's list and gives their texts a translation key. `LoadAll`
 * fetches each script by name and hands it to `Read`, which fills the structures through their
 * `Describe` functions and then tags the events. `TutorialEvent::Text` depends on these tags to
 * find a translation, and `ScriptText` falls back on the script's own words. The names quoted in
 * the `Describe` functions are the keys of the stored scripts, so both must change together.
 */
#include "game/tutorial/scripts/TutorialDB.h"

#include "engine/core/Fields.h"
#include "engine/core/Json.h"
#include "game/core/bundles/Catalog.h"
#include "game/tutorial/scripts/ScriptAudit.h"

namespace {

// Auditing the list also audits the scripts behind its names, because the names are passed on to
// `ScriptAudit`.
struct TutorialList {
    std::vector<std::string> names;

    void Describe(engine::Fields& f) { f("names", names); }
    void Audit(CatalogCheck& check) const { ScriptAudit(check).AuditShipped(names); }
};

/// The settings decide which of the lists is used.
Catalog<TutorialList> tutorialLists("tutorial/TutorialList", [](int) { return AssetManager::LoadTutorialList(); });

} // namespace

LocText ScriptText(const std::string& tag, const std::string& builtIn) {
    return LocalizationManager::HasText(tag, XMLDatabase::Tutorial) ? LocText(tag) : LocText::Final(builtIn);
}

// The slot is added to the tag: slot 1 of the event tagged "Intro20" is looked up as "Intro201". A
// slot without a parameter has an empty text to fall back on.
LocText TutorialDB::TutorialEvent::Text(int slot) const {
    return ScriptText(eventTag + std::to_string(slot), eventParams.Text(slot));
}

TutorialDB TutorialDB::Read(const std::string& name, const std::string& json) {
    auto lesson = engine::FromJson<TutorialDB>(json);
    lesson.name = name;
    // The event index starts at 0 again in each step, so the first event of step 2 in "Intro" gets
    // "Intro20". Inserting or moving a step or an event changes the tags after it, and with them
    // the keys of the translations.
    for (int step = 0; step < lesson.StepCount(); ++step)
        for (int index = 0; TutorialEvent & event : lesson.tutorialSteps[step].tutorialEvents)
            event.eventTag = fmt::format("{}{}{}", name, step, index++);
    return lesson;
}

std::vector<std::shared_ptr<const TutorialDB>> TutorialDB::LoadAll() {
    std::vector<std::shared_ptr<const TutorialDB>> lessons;
    for (const std::string& name : tutorialLists.Get().names) {
        // The `try` is inside the loop so that a lesson that can't be read is logged and the ones
        // after it still load.
        try {
            if (const auto json = AssetManager::LoadTutorialDB(name))
                lessons.push_back(std::make_shared<TutorialDB>(Read(name, *json)));
        } catch (...) {
            engine::Log::CurrentException("The lesson " + name);
        }
    }
    return lessons;
}

void TutorialDB::TutorialTriggerTiming::Describe(engine::Fields& f) {
    f("timing", timing)("timingParams", timingParams);
}

void TutorialDB::TutorialTriggerCondition::Describe(engine::Fields& f) {
    f("condition", condition)("conditionParams", conditionParams)("specificFailStep", specificFailStep);
}

void TutorialDB::TutorialEvent::Describe(engine::Fields& f) {
    f("eventType", eventType)("eventParams", eventParams)("eventDelay", eventDelay);
    f("requiredAction", requiredAction)("requiredActionCount", requiredActionCount);
    f("triggersCallbacks", triggersCallbacks)("repeatable", repeatable);
}

void TutorialDB::TutorialStep::Describe(engine::Fields& f) {
    f("SectionHeader", SectionHeader)("VisualStep", VisualStep);
    f("continueAction", continueAction)("cancelAction", cancelAction);
    f("continueDelay", continueDelay)("tapDelay", tapDelay);
    f("triggerConditions", triggerConditions)("conditionFailStep", conditionFailStep);
    f("triggerTimings", triggerTimings)("tutorialEvents", tutorialEvents);
    f("EndTutorialSection", EndTutorialSection)("TutorialCheckpoint", TutorialCheckpoint);
}

void TutorialDB::Describe(engine::Fields& f) {
    f("initialElement", initialElement)("TutorialID", TutorialID)("SkipIfDataResets", SkipIfDataResets);
    f("tutorialSteps", tutorialSteps);
}
