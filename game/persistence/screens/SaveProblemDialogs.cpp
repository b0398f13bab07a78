#include "game/core/texts/StartText.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/record/UserData.h"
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

/// Returns the problem that the player is told about. For them, progress that can't be read is lost.
SaveProblem::Kind ToldKind(const SaveProblem& problem) {
    return problem.kind == SaveProblem::Kind::Unreadable ? SaveProblem::Kind::Lost : problem.kind;
}

/// Doesn't repeat a dialog for each file, because what damages one file often damages several.
void Tell(const SaveProblem& problem) {
    // If the record can't be read, the start ends with a dialog of its own.
    if (problem.kind == SaveProblem::Kind::Unreadable && !UserData::FinishedLoading()) return;
    const auto& all = SaveProblems::All();
    const auto hasSameDialog = [&](const SaveProblem& each) { return ToldKind(each) == ToldKind(problem); };
    if (std::count_if(all.begin(), all.end(), hasSameDialog) > 1) return;
    for (const Notice& notice : notices)
        if (notice.kind == ToldKind(problem))
            NativeDialog::OpenDialog(StartText(notice.titleTag, notice.title),
                                     StartText(notice.messageTag, notice.message), StartText("txtOkay", "Okay"));
}

const engine::PermanentSubscription listening(SaveProblems::OnProblem, &Tell);

} // namespace
