#pragma once

#include "engine/core/Fields.h"

#include <map>
#include <string>

/// How far the player got in each tutorial.
class TutorialProgress {
public:
    static constexpr int done = 999;

    std::map<std::string, int> tutorialCompletion; ///< The step reached, by the tutorial's id.

    void Describe(engine::Fields& f);
    bool HasData(const std::string& id) const { return tutorialCompletion.contains(id); }
    int GetTutorialCompletion(const std::string& id) const;
    /// Also saves the player's record, and requests an upload of all files.
    void UpdateTutorialCompletion(const std::string& id, int step);
};
