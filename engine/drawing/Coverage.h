#pragma once

#include "engine/drawing/Bitmap.h"

namespace engine {

/// Knows roughly where a bitmap is solid and where there is nothing, so that what is hidden or clear needn't be drawn.
class Coverage {
public:
    /// Of a bitmap that is clear.
    explicit Coverage(glm::ivec2 size);
    /// These pixels have been written. The end lies outside.
    void Note(const Bitmap& bitmap, glm::ivec2 from, glm::ivec2 to);

    // Of the pixels from the first to the last. Close to where it changes, both say no.
    bool IsSolid(glm::ivec2 first, glm::ivec2 last) const { return AreAll(Kind::Solid, first, last); }
    bool IsClear(glm::ivec2 first, glm::ivec2 last) const { return AreAll(Kind::Clear, first, last); }

private:
    enum class Kind : std::uint8_t { Clear, Mixed, Solid };
    bool AreAll(Kind kind, glm::ivec2 first, glm::ivec2 last) const;

    int columns;
    std::vector<Kind> blocks;
};

} // namespace engine
