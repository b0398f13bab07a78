/*
 * Compares two frames by a number for each cell of the screen rather than by pixels. `Find` fills
 * `now` with the background's print, lets `Mark` mix in the triangles in drawing order, compares
 * the result with `last`, and then keeps it as `last` for the next call. The boxes it returns live
 * in `changed` and are overwritten by the next `Find`.
 */
#include "engine/drawing/FrameChanges.h"

#include "engine/drawing/Frame.h"
#include "engine/drawing/Texture.h"

#include <bit>

namespace engine {
namespace {

constexpr int cellSize = 32; // pixels

std::uint64_t Mix(std::uint64_t print, std::uint64_t value) {
    print = (print ^ value) * 0x9e3779b97f4a7c15u;
    // Multiplying carries bits only upward, so the high ones are folded back down.
    return print ^ print >> 29;
}
template <class Two> std::uint64_t Bits(const Two& pair) {
    return std::bit_cast<std::uint64_t>(std::array{pair.x, pair.y});
}

std::uint64_t PrintOf(const Vertex& vertex) {
    const auto color = std::bit_cast<std::uint32_t>(std::array{vertex.r, vertex.g, vertex.b, vertex.a});
    return Mix(Mix(Mix(0, color), Bits(vertex.position)), Bits(vertex.uv));
}

} // namespace

std::span<const PixelBox> FrameChanges::Find(const Frame& frame) {
    cells = (frame.Size() + cellSize - 1) / cellSize;
    // The size is part of the print, so 64 x 32 and 32 x 64 pixels, with two cells each, still
    // count as different.
    Vertex background{frame.Size()};
    background.SetColor(frame.Background());
    now.assign(static_cast<std::size_t>(cells.x) * cells.y, PrintOf(background));
    for (std::size_t i = 0; i < frame.BatchCount(); ++i) Mark(frame.BatchAt(i));

    changed.clear();
    if (last.size() == now.size()) JoinChangedCells(frame.Size());
    else changed.push_back({{0, 0}, frame.Size()});
    last.swap(now);
    return changed;
}

void FrameChanges::Mark(const Batch& batch) {
    const std::uint64_t sheet = batch.sheet != nullptr ? batch.sheet->number : 0;
    const std::uint64_t manner =
        Mix(Mix(Mix(Mix(0, sheet), static_cast<int>(batch.blend)), Bits(batch.clip.from)), Bits(batch.clip.to));
    const glm::vec2 least = batch.clip.from, most = batch.clip.to - 1;
    for (std::size_t i = 0; i + 2 < batch.indices.size(); i += 3) {
        const Vertex &a = batch.vertices[batch.indices[i]], &b = batch.vertices[batch.indices[i + 1]],
                     &c = batch.vertices[batch.indices[i + 2]];
        const glm::vec2 low = glm::max(glm::min(glm::min(a.position, b.position), c.position), least);
        // Stays below the exclusive end of the clip: an end of 64 gives 63.99, which is still in
        // cell 1.
        const glm::vec2 high = glm::min(glm::max(glm::max(a.position, b.position), c.position), most + 0.99f);
        if (!(low.x <= high.x && low.y <= high.y)) continue;
        const std::uint64_t print = Mix(Mix(Mix(manner, PrintOf(a)), PrintOf(b)), PrintOf(c));
        // All cells of the surrounding box are marked, even where the triangle misses them. That
        // can only cause too much to be redrawn.
        const glm::ivec2 from = glm::ivec2(low) / cellSize, to = glm::ivec2(high) / cellSize;
        for (int y = from.y; y <= to.y; ++y)
            for (int x = from.x; x <= to.x; ++x) now[y * cells.x + x] = Mix(now[y * cells.x + x], print);
    }
}

/// Rows of cells that follow each other become one box: each box means another walk through the frame.
void FrameChanges::JoinChangedCells(glm::ivec2 screen) {
    for (int y = 0; y < cells.y; ++y) {
        int first = cells.x, end = 0;
        for (int x = 0; x < cells.x; ++x)
            if (now[y * cells.x + x] != last[y * cells.x + x]) first = std::min(first, x), end = x + 1;
        if (end == 0) continue;
        const PixelBox row{glm::ivec2(first, y) * cellSize, glm::min(glm::ivec2(end, y + 1) * cellSize, screen)};
        // Changed rows 0 and 1 meet at y = 32 and are joined; after an unchanged row, a new box
        // begins.
        if (changed.empty() || changed.back().to.y < row.from.y) changed.push_back(row);
        else changed.back() = {glm::min(changed.back().from, row.from), glm::max(changed.back().to, row.to)};
    }
}

} // namespace engine
