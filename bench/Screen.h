#pragma once

#include "engine/drawing/cells/FrameCells.h"

/// Paints frames as the window does on a machine without a graphics card.
class Screen {
public:
    /// Makes the frame, and draws the parts that have changed.
    void Paint();
    /// All of the next frame is new, as while the camera shakes.
    void Forget() { cells.Forget(); }

private:
    engine::FrameCells cells;
    engine::Bitmap bitmap;
};
