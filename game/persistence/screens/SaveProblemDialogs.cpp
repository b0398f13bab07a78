#include "game/core/texts/StartText.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/ui/popups/NativeDialog.h"

#include <algorithm>

namespace {

struct Notice {
    SaveProblem::Kind kind;
    const char *titleTag, *title;
    const char *messageTag, *message;
};

/// The problems that a dialog reports.
constexpr Notice notices[] = {
    {SaveProblem::Kind::Restored, "SaveRestoredTitle", "Save Restored", "SaveRestoredMsg",
     "Your last save was damaged, so the one before it was used. Your latest change may be missing."},
    {SaveProblem::Kind::Lost, "SaveDamagedTitle", "Save Damaged", "SaveDamagedMsg",
     "A part of your saved progress is damaged. What is left of it was kept on this device: please contact support."},
    {SaveProblem::Kind::NotSaved, "SaveFailedTitle", "Progress Not Saved", "SaveFailedMsg",
     "This device can't store your progress. Please free some space and keep the game open: it will try again."},
};

/// Doesn't repeat a dialog for each file, because what damages one file often damages several.
void Tell(const SaveProblem& problem) {
    const auto& all = SaveProblems::All();
    const auto sameKind = [&](const SaveProblem& each) { return each.kind == problem.kind; };
    if (std::count_if(all.begin(), all.end(), sameKind) > 1) return;
    for (const Notice& notice : notices)
        if (notice.kind == problem.kind)
            NativeDialog::OpenDialog(StartText(notice.titleTag, notice.title),
                                     StartText(notice.messageTag, notice.message), StartText("txtOkay", "Okay"));
}

const engine::PermanentSubscription listening(SaveProblems::OnProblem, &Tell);

} // namespace
