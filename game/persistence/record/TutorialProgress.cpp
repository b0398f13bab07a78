/*
 * Stores a completion number for each tutorial id. An id without an entry reads as 0 and isn't
 * inserted.
 */
#include "game/persistence/record/TutorialProgress.h"

#include "engine/core/Log.h"

void TutorialProgress::Describe(engine::Fields& f) { f("tutorialCompletion", tutorialCompletion); }

int TutorialProgress::GetTutorialCompletion(const std::string& id) const {
    const auto found = tutorialCompletion.find(id);
    return found == tutorialCompletion.end() ? 0 : found->second;
}
