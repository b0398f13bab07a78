/*
 * Collects the triangles of one frame in shared arrays, and merges neighbours into one call where
 * sheet, blending and clip allow it. `Begin` or `Clear` empties the arrays, `Add` appends to the
 * last call or opens a new one, and `DrawOnto` plays the calls back in order through `BatchAt`.
 */
#include "engine/drawing/Frame.h"

#include "engine/core/Log.h"
#include "engine/drawing/Sheets.h"

namespace engine {

void Frame::Begin(glm::ivec2 screenSize) {
    size = screenSize;
    Clear({0, 0, 0, 1});
}

void Frame::Clear(const Color& color) {
    background = color.WithAlpha(1);
    calls.clear();
    vertices.clear();
    indices.clear();
}

void Frame::Add(const Texture* texture, Blend blend, const PixelBox& clip, std::span<const Vertex> newVertices,
                std::span<const int> newIndices) {
    if (newIndices.empty() || clip.IsEmpty()) return;
    const TextureSheet* lastSheet = calls.empty() ? nullptr : calls.back().sheet.get();
    // Plain colour needs no call of its own if the current sheet has a white spot.
    const bool staysOnSheet =
        texture != nullptr ? texture->Sheet().get() == lastSheet : lastSheet == nullptr || lastSheet->whiteSpot;
    // Only the last call can grow, since joining an earlier one would change the drawing order.
    if (calls.empty() || !staysOnSheet || calls.back().blend != blend || calls.back().clip != clip) {
        calls.push_back(
            {texture != nullptr ? texture->Sheet() : nullptr, blend, clip, vertices.size(), indices.size()});
        if (texture != nullptr) Sheets::NoteUse(*texture->Sheet());
    }
    const Call& call = calls.back();
    const std::size_t firstVertex = vertices.size(), firstIndex = indices.size();
    vertices.insert(vertices.end(), newVertices.begin(), newVertices.end());
    indices.insert(indices.end(), newIndices.begin(), newIndices.end());
    for (Vertex& vertex : std::span(vertices).subspan(firstVertex))
        vertex.uv = texture != nullptr ? texture->OnSheet(vertex.uv)
                    : call.sheet       ? *call.sheet->whiteSpot
                                       : glm::vec2(0);
    // New indices count from their own first vertex. If the call starts at vertex 100 and already
    // has 4, index 2 becomes 6.
    for (int& index : std::span(indices).subspan(firstIndex)) index += static_cast<int>(firstVertex - call.firstVertex);
}

// The batch points into the frame's arrays, so it is only valid until the next `Add` or `Clear`.
Batch Frame::BatchAt(std::size_t index) const {
    const Call& call = calls.at(index);
    // A call stores only where it starts; it ends where the next one starts, or at the end of the
    // arrays.
    const bool isLast = index + 1 == calls.size();
    const std::size_t endVertex = isLast ? vertices.size() : calls[index + 1].firstVertex;
    const std::size_t endIndex = isLast ? indices.size() : calls[index + 1].firstIndex;
    return {call.sheet.get(), call.blend, call.clip, std::span(vertices).first(endVertex).subspan(call.firstVertex),
            std::span(indices).first(endIndex).subspan(call.firstIndex)};
}

void Frame::DrawOnto(DrawTarget& target) const {
    target.Clear(background);
    for (std::size_t i = 0; i < calls.size(); ++i) {
        try {
            target.Draw(BatchAt(i));
        } catch (...) {
            Log::CurrentException("Drawing"); // skip what the graphics card refuses, and draw the rest
        }
    }
}

} // namespace engine
