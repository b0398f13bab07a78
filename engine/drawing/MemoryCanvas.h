#pragma once

#include "engine/drawing/Canvas.h"

namespace engine {

/// Draws into an image, on any machine with the same result. SDL's own drawing without a graphics card takes the
/// nearest texel, so whatever is turned or scaled would look worse than in the window.
class MemoryCanvas : public Canvas {
public:
    explicit MemoryCanvas(glm::ivec2 size) : image(size) {}
    Image image;

    glm::ivec2 Size() const override { return image.Size(); }
    void Clear(const Color& color) override;
    void Draw(const Batch& batch) override;
};

} // namespace engine
