#pragma once

#include "engine/drawing/DrawTarget.h"

#include <memory>
#include <vector>

namespace engine {

/// All triangles of one frame, in the order of drawing. Nothing reaches the screen before the frame is whole, so that
/// it can be held against the last one.
class Frame {
public:
    void Begin(glm::ivec2 screenSize);
    /// Covers all that there is so far.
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
        std::shared_ptr<TextureSheet> sheet; // stays until it is drawn, whatever its owner does
        Blend blend;
        PixelBox clip;
        std::size_t firstVertex, firstIndex;
    };

    glm::ivec2 size{0};
    Color background;
    std::vector<Call> calls;
    std::vector<Vertex> vertices;
    std::vector<int> indices; // counted from the first vertex of their call
};

} // namespace engine
