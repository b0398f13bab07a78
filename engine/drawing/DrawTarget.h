#pragma once

#include "engine/drawing/Bitmap.h"
#include "engine/drawing/Painter.h"

#include <glm/common.hpp>
#include <span>

namespace engine {

struct TextureSheet;

/// A rectangle of whole pixels on the screen, with y pointing down. `to` is exclusive.
struct PixelBox {
    glm::ivec2 from{0}, to{0};

    bool IsEmpty() const { return from.x >= to.x || from.y >= to.y; }
    glm::ivec2 Size() const { return to - from; }
    PixelBox Within(const PixelBox& other) const { return {glm::max(from, other.from), glm::min(to, other.to)}; }
    bool operator==(const PixelBox&) const = default;
};

/// Triangles that are drawn in a single call. Their texture coordinates refer to the whole sheet.
struct Batch {
    TextureSheet* sheet = nullptr;
    Blend blend = Blend::Normal;
    PixelBox clip;
    std::span<const Vertex> vertices;
    std::span<const int> indices;
};

/// Receives the triangles that the painter draws.
class DrawTarget {
public:
    virtual ~DrawTarget() = default;
    virtual glm::ivec2 Size() const = 0;
    virtual void Clear(const Color& color) = 0;
    virtual void Draw(const Batch& batch) = 0;
};

} // namespace engine
