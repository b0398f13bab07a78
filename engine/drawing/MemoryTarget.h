#pragma once

#include "engine/drawing/DrawTarget.h"

namespace engine {

class Frame;

/// Draws into a bitmap, on any machine with the same result. It takes the pictures of tests, and draws the window where
/// there is no graphics card: SDL's own drawing takes the nearest texel, and a card that is imitated is ten times
/// slower.
class MemoryTarget : public DrawTarget {
public:
    explicit MemoryTarget(glm::ivec2 size) : bitmap(size) {}
    Bitmap bitmap;

    /// Draws a part of a frame over what is there. Several threads share a large one.
    void Redraw(const Frame& frame, const PixelBox& part);

    glm::ivec2 Size() const override { return bitmap.Size(); }
    void Clear(const Color& color) override;
    void Draw(const Batch& batch) override;

private:
    /// The corners of a rectangle that stands upright on screen and sheet, in one colour.
    void DrawRectangle(const Batch& batch, const Vertex& first, const Vertex& opposite);
    void DrawTriangle(const Batch& batch, const Vertex* a, const Vertex* b, const Vertex* c);
};

} // namespace engine
