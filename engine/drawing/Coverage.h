#pragma once

#include "engine/drawing/Bitmap.h"

namespace engine {

/// Knows roughly where a bitmap is opaque or transparent, so that hidden and transparent parts needn't be drawn.
class Coverage {
public:
    /// Starts with a transparent bitmap of this size.
    explicit Coverage(glm::ivec2 size);
    /// Call this when these pixels have been written. `to` is exclusive.
    void Note(const Bitmap& bitmap, glm::ivec2 from, glm::ivec2 to);

    // These check the pixels from `first` to `last`, inclusive. They look at whole blocks of 8 x 8 pixels, so they can
    // return false even if all of these pixels are opaque or transparent.
    bool IsSolid(glm::ivec2 first, glm::ivec2 last) const { return AreAll(Kind::Solid, first, last); }
    bool IsClear(glm::ivec2 first, glm::ivec2 last) const { return AreAll(Kind::Clear, first, last); }

private:
    enum class Kind : std::uint8_t { Clear, Mixed, Solid };
    bool AreAll(Kind kind, glm::ivec2 first, glm::ivec2 last) const;

    int columns;
    std::vector<Kind> blocks;
};

} // namespace engine
