#pragma once

#include "engine/drawing/cells/FrameCells.h"

/// Draws frames as the window does on a machine without a graphics card.
class Screen {
public:
    /// Makes a frame, and draws the parts that have changed.
    void Paint();
    /// Makes the whole of the next frame count as changed, as while the camera shakes.
    void Forget() { cells.Forget(); }

private:
    engine::FrameCells cells;
    engine::Bitmap bitmap;
};
