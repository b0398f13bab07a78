#pragma once

#include <filesystem>

namespace engine {

/// The folders for this player's files, by the conventions of the desktop (XDG). They are created before they are
/// returned, unless the disk refuses that.
///
/// The environment variable `KORVANE_DATA` puts all three into one folder, for a second player or a test.
class Folders {
public:
    static std::filesystem::path Data();      ///< What belongs to the player and can't be recreated.
    static std::filesystem::path Cache();     ///< What the game can do without.
    static std::filesystem::path Temporary(); ///< What is needed only briefly.

    /// Puts all three into this folder from now on. An empty path undoes this.
    static void SetRoot(std::filesystem::path root);
};

} // namespace engine
