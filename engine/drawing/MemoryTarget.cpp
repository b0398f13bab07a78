#include "engine/drawing/MemoryTarget.h"

#include "engine/drawing/Texture.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <glm/common.hpp>
#include <glm/vec4.hpp>

namespace engine {
namespace {

glm::vec4 ToVector(const Pixel& pixel) { return {pixel.r, pixel.g, pixel.b, pixel.a}; }

/// The colour at a place given in texels, smoothed between the four around it. 0 to 255.
glm::vec4 Sample(const Bitmap& bitmap, glm::vec2 place) {
    const glm::ivec2 last = bitmap.Size() - 1;
    place = glm::clamp(place - 0.5f, glm::vec2(0), glm::vec2(last));
    const glm::ivec2 from(place), to = glm::min(from + 1, last);
    const glm::vec2 part = place - glm::vec2(from);
    const glm::vec4 upper = glm::mix(ToVector(bitmap.At(from.x, from.y)), ToVector(bitmap.At(to.x, from.y)), part.x);
    const glm::vec4 lower = glm::mix(ToVector(bitmap.At(from.x, to.y)), ToVector(bitmap.At(to.x, to.y)), part.x);
    return glm::mix(upper, lower, part.y);
}

void Mix(Pixel& onto, const glm::vec4& color, Blend blend) {
    const float opacity = color.a / 255;
    const float kept = blend == Blend::Normal ? 1 - opacity : 1;
    const auto mixed = [&](std::uint8_t old, float fresh) {
        return static_cast<std::uint8_t>(std::min(old * kept + fresh * opacity, 255.0f) + 0.5f);
    };
    onto = {mixed(onto.r, color.r), mixed(onto.g, color.g), mixed(onto.b, color.b), 255};
}

// Corners are put on a grid of 1/256 pixel: whole numbers decide without error which of two neighbouring triangles a
// pixel belongs to, so that seams are neither left out nor drawn twice.
using Point = glm::i64vec2;
constexpr float grid = 256;

std::int64_t Cross(Point a, Point b, Point p) { return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x); }

/// Pixels exactly on an edge belong to the triangle right of or below it.
bool OwnsEdge(Point a, Point b) { return b.y < a.y || (b.y == a.y && b.x > a.x); }

void DrawTriangle(Bitmap& onto, const Batch& batch, const Vertex* const (&corners)[3]) {
    const Vertex* v[3] = {corners[0], corners[1], corners[2]};
    Point p[3];
    for (int i = 0; i < 3; ++i) {
        if (!(std::abs(v[i]->position.x) < 1e6f && std::abs(v[i]->position.y) < 1e6f)) return;
        p[i] = Point(glm::round(v[i]->position * grid));
    }
    std::int64_t area = Cross(p[0], p[1], p[2]);
    if (area == 0) return;
    if (area < 0) {
        std::swap(p[1], p[2]);
        std::swap(v[1], v[2]);
        area = -area;
    }
    const Point low = glm::min(glm::min(p[0], p[1]), p[2]) / Point(grid);
    const Point high = glm::max(glm::max(p[0], p[1]), p[2]) / Point(grid);
    const glm::ivec2 from = glm::max(batch.clipFrom, glm::ivec2(low));
    const glm::ivec2 to = glm::min(batch.clipTo, glm::ivec2(high) + 1);

    const glm::vec2 texels = batch.sheet != nullptr ? glm::vec2(batch.sheet->bitmap.Size()) : glm::vec2(0);
    glm::vec4 colors[3];
    glm::vec2 places[3];
    for (int i = 0; i < 3; ++i) {
        colors[i] = {v[i]->r, v[i]->g, v[i]->b, v[i]->a};
        places[i] = v[i]->uv * texels;
    }
    const std::int64_t least[3] = {OwnsEdge(p[1], p[2]) ? 0 : 1, OwnsEdge(p[2], p[0]) ? 0 : 1,
                                   OwnsEdge(p[0], p[1]) ? 0 : 1};
    const float inverse = 1 / static_cast<float>(area);
    for (int y = from.y; y < to.y; ++y) {
        Pixel* row = onto.Row(y);
        for (int x = from.x; x < to.x; ++x) {
            const Point center(x * std::int64_t(grid) + 128, y * std::int64_t(grid) + 128);
            const std::int64_t share[3] = {Cross(p[1], p[2], center), Cross(p[2], p[0], center),
                                           Cross(p[0], p[1], center)};
            if (share[0] < least[0] || share[1] < least[1] || share[2] < least[2]) continue;
            const float a = share[0] * inverse, b = share[1] * inverse, c = share[2] * inverse;
            glm::vec4 color = colors[0] * a + colors[1] * b + colors[2] * c;
            if (batch.sheet != nullptr)
                color *= Sample(batch.sheet->bitmap, places[0] * a + places[1] * b + places[2] * c) / 255.0f;
            if (color.a >= 0.5f) Mix(row[x], color, batch.blend);
        }
    }
}

} // namespace

void MemoryTarget::Clear(const Color& color) {
    Vertex filled;
    filled.SetColor(color.WithAlpha(1));
    bitmap = Bitmap(bitmap.Size(), {filled.r, filled.g, filled.b, filled.a});
}

void MemoryTarget::Draw(const Batch& batch) {
    for (std::size_t i = 0; i + 2 < batch.indices.size(); i += 3) {
        const Vertex* vertices = batch.vertices.data();
        DrawTriangle(bitmap, batch,
                     {vertices + batch.indices[i], vertices + batch.indices[i + 1], vertices + batch.indices[i + 2]});
    }
}

} // namespace engine
