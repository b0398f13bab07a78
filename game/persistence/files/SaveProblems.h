#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

/// Something that happened to the player's files and that the player has to know.
struct SaveProblem {
    enum class Kind {
        Restored,   ///< A damaged file was replaced by its previous copy: the last change may be missing.
        Lost,       ///< A file and its copy are damaged. Both were set aside; the game goes on without them.
        Unreadable, ///< The disk doesn't give the file out. It stays as it is, and isn't written in this run.
        NotSaved,   ///< The disk takes nothing more, or refuses. It is tried again as long as the game runs.
    };
    Kind kind;
    std::string file; ///< Empty when it is about all of them.
};

/// Main thread only.
class SaveProblems {
public:
    static void Report(SaveProblem::Kind kind, const std::string& file);
    /// The problems of this kind are over: the next one is news again.
    static void Solved(SaveProblem::Kind kind);
    /// Those of this run, in the order they came: the first ones come before there is a screen to show them.
    static const std::vector<SaveProblem>& All() { return all; }
    static bool Has(SaveProblem::Kind kind);

    static engine::Event<const SaveProblem&> OnProblem;

private:
    static std::vector<SaveProblem> all;
};
