#pragma once

#include "engine/drawing/DrawTarget.h"

#include <vector>

namespace engine {

class Frame;

/// Finds the parts of the screen in which a frame differs from the one before. The screen is cut into cells, and each
/// keeps a fingerprint of the triangles that touch it, in their order.
class FrameChanges {
public:
    /// None when the two look the same.
    std::span<const PixelBox> Find(const Frame& frame);
    /// The screen has lost what it showed: all of the next frame is new.
    void Forget() { last.clear(); }

private:
    void Mark(const Batch& batch);
    void JoinChangedCells(glm::ivec2 screen);

    glm::ivec2 cells{0};
    std::vector<std::uint64_t> now, last;
    std::vector<PixelBox> changed;
};

} // namespace engine
