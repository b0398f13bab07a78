#pragma once

#include "engine/drawing/Bitmap.h"

#include <filesystem>
#include <optional>
#include <string>

namespace engine {

/// Drawn pictures on the disk: the next start needn't draw them again, nor a frame of a fight wait for one. Until a
/// folder is named nothing is kept. Any thread.
class DrawnPictures {
public:
    /// Main thread. Another build of the program may draw otherwise, so it begins anew.
    static void KeepIn(const std::filesystem::path& folder);

    /// The name says all that the picture was made of.
    static std::optional<Bitmap> Find(const std::string& name, glm::ivec2 size);
    static void Keep(const std::string& name, const Bitmap& picture);
};

} // namespace engine
