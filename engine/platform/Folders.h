#pragma once

#include <filesystem>

namespace engine {

/// Where this player's files live, by the conventions of the desktop (XDG). The folders exist when they are given out,
/// unless the disk refuses to make them.
///
/// `KORVANE_DATA` in the environment puts all three below one folder: a second player on one machine, or a test.
class Folders {
public:
    static std::filesystem::path Data();      ///< What the player owns. Lost only with the disk.
    static std::filesystem::path Cache();     ///< What can be fetched or made again.
    static std::filesystem::path Temporary(); ///< What this run needs.

    /// Puts all three below this folder from now on; an empty path goes back to the conventions.
    static void SetRoot(std::filesystem::path root);
};

} // namespace engine
