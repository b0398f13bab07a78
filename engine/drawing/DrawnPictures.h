#pragma once

#include "engine/drawing/Bitmap.h"

#include <filesystem>
#include <optional>
#include <string>

namespace engine {

/// A cache on the disk for drawn pictures, since drawing them takes long. Keeps nothing until a folder is set.
/// Thread-safe except for `KeepIn`.
class DrawnPictures {
public:
    /// Sets the folder, on the main thread. Every new build empties the cache, since it may draw differently.
    static void KeepIn(const std::filesystem::path& folder);

    /// `name` must identify everything on which the picture depends.
    static std::optional<Bitmap> Find(const std::string& name, glm::ivec2 size);
    static void Keep(const std::string& name, const Bitmap& picture);
};

} // namespace engine
