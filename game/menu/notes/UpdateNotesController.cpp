/*
 * Builds one page per update note and a row of dots that shows which page is in view. Starting
 * fills the pages first, then subscribes to the scroll view, clears the badge for the notes and
 * reports the window as opened.
 */
#include "game/menu/notes/UpdateNotesController.h"

#include "engine/text/Look.h"
#include "game/analytics/MenuReports.h"
#include "game/menu/notes/UpdateNoteDB.h"
#include "game/menu/notes/UpdateNotePrefab.h"
#include "game/ui/badges/NotifiableBase.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

static const engine::Registered<UpdateNotesController> registeredUpdateNotesController;

void UpdateNotesController::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("maxShownNotes", maxShownNotes)("updateNotePrefab", updateNotePrefab)("updateNotesContainer",
                                                                            updateNotesContainer);
    f("scrollSnap", scrollSnap)("dots", dots)("dotPrefab", dotPrefab);
}

void UpdateNotesController::OnStart() {
    PopulateUpdateNotes(UpdateNoteDB::GetUpdateNotes());
    scrollSnap->onScrollToPage.Subscribe(this, &UpdateNotesController::MarkPage);
    scrollSnap->onScrollEnded.Subscribe(this, &UpdateNotesController::MarkPage);
    NotifiableBase::SetNotification(NotifyOption::UpdateNotes, false);
    Report::MenuWindowOpened("patchnotes");
}

void UpdateNotesController::PopulateUpdateNotes(const std::vector<UpdateNote>& notes) {
    // The inner loop ends only if destroying a child takes it out of the container at once.
    for (const auto& container : {updateNotesContainer, dots})
        while (!container->Children().empty()) engine::Destroy(container->Child(0));
    // The notes are sorted from newest to oldest, so the cut drops the oldest: of 5 notes with a
    // limit of 3, the first 3 stay.
    const int shown = std::min(maxShownNotes, static_cast<int>(notes.size()));
    for (int i = 0; i < shown; ++i) {
        engine::Instantiate(*updateNotePrefab, updateNotesContainer.Get())
            ->GetComponent<UpdateNotePrefab>()
            ->SetUpdateNote(notes[i]);
        if (shown > 1) engine::Instantiate(*dotPrefab, dots.Get());
    }
    scrollSnap->Setup();
    MarkPage(0);
}

void UpdateNotesController::MarkPage(int page) {
    // Dots are matched by sibling index, which equals the page number because the container was
    // emptied before the dots were added.
    for (engine::SceneObject* dot : dots->Children())
        dot->GetComponent<engine::Image>()->SetPicture(dot->SiblingIndex() == page ? "UI/bar_gold" : "UI/bar_track");
}
