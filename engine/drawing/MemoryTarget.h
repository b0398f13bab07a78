#pragma once

#include "engine/drawing/DrawTarget.h"

namespace engine {

/// Draws into a bitmap, on any machine with the same result. SDL's own drawing without a graphics card takes the
/// nearest texel, so whatever is turned or scaled would look worse than in the window.
class MemoryTarget : public DrawTarget {
public:
    explicit MemoryTarget(glm::ivec2 size) : bitmap(size) {}
    Bitmap bitmap;

    glm::ivec2 Size() const override { return bitmap.Size(); }
    void Clear(const Color& color) override;
    void Draw(const Batch& batch) override;
};

} // namespace engine
