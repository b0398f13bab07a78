/*
 * Looks up and records the step reached in each tutorial. An update changes the map first, so that
 * the save and the upload request after it cover the new step.
 */
#include "game/persistence/record/fields/TutorialProgress.h"

#include "engine/core/Log.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"

void TutorialProgress::Describe(engine::Fields& f) { f("tutorialCompletion", tutorialCompletion); }

int TutorialProgress::GetTutorialCompletion(const std::string& id) const {
    const auto found = tutorialCompletion.find(id);
    // An unknown id gives the same 0 as a stored 0; `HasData` tells them apart.
    return found == tutorialCompletion.end() ? 0 : found->second;
}

void TutorialProgress::UpdateTutorialCompletion(const std::string& id, int step) {
    if (id.empty()) {
        engine::Log::Error("Cannot update Tutorial Completion with a null or empty ID! Ignoring..");
        return;
    }
    tutorialCompletion[id] = step;
    if (UserData::Available()) UserData::Instance()->SaveUserData(true);
    FileSave::RequestUploadOfAll();
}
