/*
 * Turns the JSON of a dialog into a DialogDB and finds the texts of its lines. The Describe
 * functions name the fields that are read, while Load wraps Read for callers that want an empty
 * result instead of an exception.
 */
#include "game/tutorial/scripts/DialogDB.h"

#include "engine/core/Fields.h"
#include "engine/core/Json.h"
#include "game/core/bundles/AssetManager.h"
#include "game/tutorial/scripts/TutorialDB.h"

LocText DialogDB::TextOf(int line) const { return ScriptText(TagOf(line), characterDialog.at(line).dialog); }

DialogDB DialogDB::Read(const std::string& name, const std::string& json) {
    auto dialog = engine::FromJson<DialogDB>(json);
    dialog.name = name;
    return dialog;
}

std::optional<DialogDB> DialogDB::Load(const std::string& name) {
    try {
        // A missing script gives an empty result without a log entry, while one that can't be read
        // is logged first.
        if (const auto json = AssetManager::LoadTutorialDialogDB(name)) return Read(name, *json);
    } catch (...) {
        engine::Log::CurrentException("The dialog " + name);
    }
    return {};
}

void DialogDB::TutorialEvent::Describe(engine::Fields& f) {
    f("eventType", eventType)("eventParams", eventParams)("eventDelay", eventDelay);
    f("requiredAction", requiredAction)("requiredActionCount", requiredActionCount);
}

void DialogDB::CharacterDialog::Describe(engine::Fields& f) {
    f("character", character)("dialog", dialog)("dialogDelay", dialogDelay);
    f("continueAction", continueAction)("actionCount", actionCount)("continueDelay", continueDelay);
    f("fallbackTime", fallbackTime)("tutorialEvents", tutorialEvents);
}

void DialogDB::Describe(engine::Fields& f) {
    f("initialElement", initialElement)("showDevSkip", showDevSkip)("DialogID", DialogID);
    f("characterDialog", characterDialog);
}
