#pragma once

#include "engine/drawing/FrameChanges.h"
#include "engine/drawing/MemoryTarget.h"

/// Paints frames as the window does on a machine without a graphics card.
class Screen {
public:
    Screen();
    /// Makes the frame, and draws the parts that have changed.
    void Paint();

private:
    engine::FrameChanges changes;
    engine::MemoryTarget target;
};
