#pragma once

#include "engine/drawing/DrawTarget.h"

#include <glm/vec4.hpp>
#include <optional>

namespace engine {

/// Positions on a sheet are in units of 1/65536 texel, measured from the centre of the first texel. They are already
/// rounded: the upper 8 bits of the fraction are the share of the next texel.
namespace texels {
constexpr int one = 1 << 16;
glm::ivec2 Place(glm::dvec2 texels);
glm::ivec2 Step(glm::dvec2 texels);
} // namespace texels

/// The pixels of a triangle, and the values that change across it. Its corners are on a grid of 1/256 pixel. Integers
/// then decide without errors which of two neighbouring triangles a pixel belongs to, so that pixels along seams are
/// neither left out nor drawn twice.
struct Triangle {
    /// A pixel is inside the triangle if `At` returns 0 or more for all three edges.
    struct Edge {
        std::int64_t start, right, down;
        std::int64_t At(int x, int y) const { return start + right * x + down * y; }
    };
    template <class Value> struct Slope {
        Value start, right, down;
        Value At(int x, int y) const { return start + right * double(x) + down * double(y); }
    };

    /// Returns false only if the triangle certainly has no pixel in the box.
    bool Touches(const PixelBox& box) const;
    /// Returns the triangle's pixels within a row: the first one, and the one after the last.
    glm::ivec2 Span(int y, int from, int to) const;

    Edge edges[3];
    Slope<glm::dvec2> texels;
    Slope<glm::dvec4> colors; ///< From 0 to 255.
    bool hasOneColor;
};

/// A shape that is drawn without a graphics card. Most pairs of triangles are upright rectangles, which cost far less.
struct Figure {
    /// Appends the figures of a batch that may be visible within its clip.
    static void Read(const Batch& batch, std::vector<Figure>& figures, std::vector<Triangle>& triangles);

    bool IsTriangle() const { return triangle >= 0; }
    // These are for rectangles. `part` is a part of the figure's box.
    /// Returns the position on the sheet that a pixel reads.
    glm::ivec2 PlaceAt(glm::ivec2 pixel) const { return start + step * (pixel - box.from); }
    bool HidesAllBelow(const PixelBox& part) const;
    bool ShowsNothing(const PixelBox& part) const;

    PixelBox box;
    const TextureSheet* sheet; ///< Null for plain colour.
    glm::ivec2 start, step;
    Pixel tint;
    Blend blend;
    std::uint64_t hash; ///< Figures with equal hashes look the same.
    int triangle = -1;  ///< Index of the triangle, or -1 for a rectangle.
};

/// Adds a value to a hash. The order matters.
inline std::uint64_t CombineHash(std::uint64_t hash, std::uint64_t value) {
    hash = (hash ^ value) * 0x9e3779b97f4a7c15u;
    return hash ^ hash >> 29;
}

} // namespace engine
