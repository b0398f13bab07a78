#pragma once

#include "engine/drawing/Bitmap.h"

namespace engine {

class FrameCells;

/// Pixels in memory that frames are drawn into, on any machine with the same result. It takes the pictures of tests,
/// and draws the window where there is no graphics card: SDL's own drawing takes the nearest texel, and a card that is
/// imitated is ten times slower.
struct MemoryTarget {
    static MemoryTarget Of(Bitmap& bitmap) { return {bitmap.Row(0), bitmap.Size(), bitmap.Size().x}; }

    /// Draws the cells that have changed, and leaves the others as they are. Several threads share many.
    void Draw(const FrameCells& cells) const;

    /// Eight pixels at a time in place of four. It is on where the processor can do that.
    static bool drawsEightAtOnce;

    Pixel* pixels;
    glm::ivec2 size;
    int rowLength;            ///< In pixels.
    bool isBlueFirst = false; ///< As most desktops want it.
};

} // namespace engine
