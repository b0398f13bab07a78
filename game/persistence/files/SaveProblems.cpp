/*
 * Lists the unsolved problems and raises an event for each new one. A pair of kind and file stays
 * listed until `Solved` removes its kind.
 */
#include "game/persistence/files/SaveProblems.h"

#include <algorithm>

engine::Event<const SaveProblem&> SaveProblems::OnProblem;
std::vector<SaveProblem> SaveProblems::all;

void SaveProblems::Report(SaveProblem::Kind kind, const std::string& file) {
    const auto same = [&](const SaveProblem& each) { return each.kind == kind && each.file == file; };
    if (std::any_of(all.begin(), all.end(), same)) return; // it has already been reported
    // Listeners get a reference into the list, which is only valid until the list changes.
    OnProblem(all.emplace_back(SaveProblem{kind, file}));
}

void SaveProblems::Solved(SaveProblem::Kind kind) {
    std::erase_if(all, [&](const SaveProblem& each) { return each.kind == kind; });
}

bool SaveProblems::Has(SaveProblem::Kind kind) {
    return std::any_of(all.begin(), all.end(), [&](const SaveProblem& each) { return each.kind == kind; });
}
