#pragma once

#include "engine/drawing/Bitmap.h"
#include "engine/drawing/Painter.h"

#include <span>

namespace engine {

struct TextureSheet;

/// Triangles that are drawn in one go. Their places in the texture are those on its sheet.
struct Batch {
    TextureSheet* sheet = nullptr;
    Blend blend = Blend::Normal;
    glm::ivec2 clipFrom{0}, clipTo{0}; ///< In pixels; the end lies outside.
    std::span<const Vertex> vertices;
    std::span<const int> indices;
};

/// Where the painter's triangles end up.
class DrawTarget {
public:
    virtual ~DrawTarget() = default;
    virtual glm::ivec2 Size() const = 0;
    virtual void Clear(const Color& color) = 0;
    virtual void Draw(const Batch& batch) = 0;
};

} // namespace engine
