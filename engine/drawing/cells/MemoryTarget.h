#pragma once

#include "engine/drawing/Bitmap.h"

namespace engine {

class FrameCells;

/// Pixels in memory into which frames are drawn, with the same result on every machine. Used for pictures of the
/// screen, and for the window if there is no graphics card. An emulated card would be much slower.
struct MemoryTarget {
    static MemoryTarget Of(Bitmap& bitmap) { return {bitmap.Row(0), bitmap.Size(), bitmap.Size().x}; }

    /// Draws the cells that have changed, and leaves the others as they are. Uses several threads for many cells.
    void Draw(const FrameCells& cells) const;

    /// Whether to draw eight pixels at a time instead of four. True by default if the processor supports it.
    static bool drawsEightAtOnce;

    Pixel* pixels;
    glm::ivec2 size;
    int rowLength;            ///< In pixels.
    bool isBlueFirst = false; ///< Whether blue comes before red, as on most desktops.
};

} // namespace engine
