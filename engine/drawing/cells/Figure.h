#pragma once

#include "engine/drawing/DrawTarget.h"

#include <glm/vec4.hpp>
#include <optional>

namespace engine {

/// Places on a sheet count in 1/65536 of a texel from the middle of the first. They are rounded already: the upper
/// 8 bits of the fraction are the share of the next texel.
namespace texels {
constexpr int one = 1 << 16;
glm::ivec2 Place(glm::dvec2 texels);
glm::ivec2 Step(glm::dvec2 texels);
} // namespace texels

/// Which pixels a triangle has, and what changes across it. Its corners lie on a grid of 1/256 pixel: whole numbers
/// decide without error which of two neighbours a pixel belongs to, so that seams are neither left out nor drawn twice.
struct Triangle {
    /// A pixel is inside where this isn't negative.
    struct Edge {
        std::int64_t start, right, down;
        std::int64_t At(int x, int y) const { return start + right * x + down * y; }
    };
    template <class Value> struct Slope {
        Value start, right, down;
        Value At(int x, int y) const { return start + right * double(x) + down * double(y); }
    };

    /// False only when it surely has no pixel there.
    bool Touches(const PixelBox& box) const;
    /// Its pixels within a row: the first, and the one after the last.
    glm::ivec2 Span(int y, int from, int to) const;

    Edge edges[3];
    Slope<glm::dvec2> texels;
    Slope<glm::dvec4> colors; ///< From 0 to 255.
    bool hasOneColor;
};

/// What drawing without a graphics card makes of triangles: most pairs of them are upright rectangles, which cost far
/// less.
struct Figure {
    /// Appends those of a batch that have pixels within its clip.
    static void Read(const Batch& batch, std::vector<Figure>& figures, std::vector<Triangle>& triangles);

    bool IsTriangle() const { return triangle >= 0; }
    // Of a rectangle, for a part of its box.
    /// Where on the sheet a pixel looks.
    glm::ivec2 PlaceAt(glm::ivec2 pixel) const { return start + step * (pixel - box.from); }
    bool HidesAllBelow(const PixelBox& part) const;
    bool ShowsNothing(const PixelBox& part) const;

    PixelBox box;
    const TextureSheet* sheet; ///< None for plain colour.
    glm::ivec2 start, step;
    Pixel tint;
    Blend blend;
    std::uint64_t hash; ///< Equal for figures that look the same.
    int triangle = -1;  ///< Its index.
};

/// Adds a value to a fingerprint. The order counts.
inline std::uint64_t CombineHash(std::uint64_t hash, std::uint64_t value) {
    hash = (hash ^ value) * 0x9e3779b97f4a7c15u;
    return hash ^ hash >> 29;
}

} // namespace engine
