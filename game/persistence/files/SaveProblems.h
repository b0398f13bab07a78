#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

/// A problem with the player's files that the player has to know about.
struct SaveProblem {
    enum class Kind {
        Restored,   ///< Damaged data was replaced by an older copy. The last change may be missing.
        Lost,       ///< Damaged data has no intact copy. It is kept, but the game continues without it.
        Unreadable, ///< The file can't be read from the disk. It stays as it is, and isn't written in this run.
        NotSaved,   ///< The disk is full or refuses to write. Saving is retried as long as the game runs.
    };
    Kind kind;
    std::string file; ///< Empty if the problem concerns all files.
};

/// Use this class from the main thread only.
class SaveProblems {
public:
    static void Report(SaveProblem::Kind kind, const std::string& file);
    /// Forgets the problems of this kind, so that the next one is reported again.
    static void Solved(SaveProblem::Kind kind);
    /// Returns the unsolved problems of this run, in order. Some occur before there is a screen to show them.
    static const std::vector<SaveProblem>& All() { return all; }
    static bool Has(SaveProblem::Kind kind);

    static engine::Event<const SaveProblem&> OnProblem;

private:
    static std::vector<SaveProblem> all;
};
