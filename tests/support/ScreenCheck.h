#pragma once

#include <set>
#include <string>

namespace engine {
class SceneObject;
}

/// Checks the screen for controls that are too small for a finger, and for texts that don't fit or are too small.
class ScreenCheck {
public:
    /// Checks the whole screen, or only `part`, and adds what is wrong to `faults`. Messages about texts that don't fit
    /// contain `where`, such as a language.
    void CheckScreen(const std::string& where, const engine::SceneObject* part = nullptr);

    std::set<std::string> faults;
};
