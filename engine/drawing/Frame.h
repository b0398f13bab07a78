#pragma once

#include "engine/drawing/DrawTarget.h"

#include <memory>
#include <vector>

namespace engine {

/// All triangles of one frame, in drawing order. Nothing is shown before the frame is complete, so that it can be
/// compared with the last one.
class Frame {
public:
    void Begin(glm::ivec2 screenSize);
    /// Covers everything that was added before.
    void Clear(const Color& color);
    void Add(const Texture* texture, Blend blend, const PixelBox& clip, std::span<const Vertex> newVertices,
             std::span<const int> newIndices);

    glm::ivec2 Size() const { return size; }
    const Color& Background() const { return background; }
    std::size_t BatchCount() const { return calls.size(); }
    Batch BatchAt(std::size_t index) const;

    void DrawOnto(DrawTarget& target) const;

private:
    struct Call {
        std::shared_ptr<TextureSheet> sheet; // keeps the sheet until it is drawn, even if its owner releases it
        Blend blend;
        PixelBox clip;
        std::size_t firstVertex, firstIndex;
    };

    glm::ivec2 size{0};
    Color background;
    std::vector<Call> calls;
    std::vector<Vertex> vertices;
    std::vector<int> indices; // relative to the first vertex of their call
};

} // namespace engine
