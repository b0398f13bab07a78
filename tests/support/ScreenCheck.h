#pragma once

#include <set>
#include <string>

namespace engine {
class SceneObject;
}

/// Looks over what is on the screen for controls that are too small for a finger, and texts that don't fit or
/// can't be read.
class ScreenCheck {
public:
    /// `where` names the language and the size of the screen, for the message.
    void Look(const std::string& where, const engine::SceneObject* part = nullptr);

    std::set<std::string> faults;
};
