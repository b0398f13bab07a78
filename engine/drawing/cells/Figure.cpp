/*
 * Turns a batch's triangles into figures that can be drawn and compared without the batch's
 * vertices. `Read` drops what is out of reach, joins two triangles into a rectangle where it can,
 * and stores any other triangle separately, with its index in the figure. Positions are rounded to
 * a grid of 1/256 pixel, so that edges are decided in exact integers. Each figure gets a hash of
 * what determines its look, and can tell whether it covers a part of the screen completely or
 * leaves it untouched.
 */
#include "engine/drawing/cells/Figure.h"

#include "engine/drawing/Texture.h"

#include <algorithm>
#include <array>
#include <bit>
#include <glm/ext/vector_int2_sized.hpp>

namespace engine {
namespace {

using Point = glm::i64vec2;
constexpr std::int64_t grid = 256;
// Keeps the integers in range: differences on the grid stay below 2.56e8 and their products below
// 7e16, far from the limit of 64 bits.
constexpr float farthest = 1e6f; // pixels

std::int64_t Rounded(double value) { return static_cast<std::int64_t>(value + (value < 0 ? -0.5 : 0.5)); }
Point OnGrid(glm::vec2 position) { return {Rounded(position.x * grid), Rounded(position.y * grid)}; }
/// Returns the first pixel whose centre isn't before this point.
glm::ivec2 PixelFrom(Point point) { return (point + grid / 2 - std::int64_t(1)) >> std::int64_t(8); }
// Twice the signed area of a, b and p. It is positive if p lies to the right of the way from a to
// b, as seen on a screen where y grows downwards.
std::int64_t Cross(Point a, Point b, Point p) { return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x); }

Pixel ColorOf(const Vertex& vertex) { return {vertex.r, vertex.g, vertex.b, vertex.a}; }
std::uint32_t Bits(Pixel pixel) { return std::bit_cast<std::uint32_t>(pixel); }
template <class Two> std::uint64_t Bits(const Two& pair) {
    return std::bit_cast<std::uint64_t>(std::array{pair.x, pair.y});
}
bool HaveOneColor(const Vertex& a, const Vertex& b) { return Bits(ColorOf(a)) == Bits(ColorOf(b)); }

bool IsPlain(const Batch& batch, const Vertex& a, const Vertex& b) {
    // A sheet without a white spot never counts as plain, since an empty optional equals no
    // coordinates.
    return batch.sheet == nullptr || (a.uv == b.uv && a.uv == batch.sheet->whiteSpot);
}
glm::dvec2 TexelOf(const TextureSheet& sheet, const Vertex& vertex) {
    // Half a texel is taken off because places count from the middle of the first texel, not from
    // its edge.
    return glm::dvec2(vertex.uv) * glm::dvec2(sheet.bitmap.Size()) - 0.5;
}

bool IsInReach(const Vertex& a, const Vertex& b, const Vertex& c, const PixelBox& clip) {
    const glm::vec2 low = glm::min(glm::min(a.position, b.position), c.position);
    const glm::vec2 high = glm::max(glm::max(a.position, b.position), c.position);
    // The sum also rejects positions that aren't numbers, since any comparison with them is false.
    const glm::vec2 sum = glm::abs(a.position) + glm::abs(b.position) + glm::abs(c.position);
    return high.y > clip.from.y && low.y < clip.to.y && high.x > clip.from.x && low.x < clip.to.x &&
           sum.x + sum.y < farthest;
}

/// Returns whether this is a rectangle without rotation, both on the screen and on the sheet, in a single colour.
bool IsUpright(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    // The corners must run around the rectangle, so b shares its height with a and its column with
    // c, and d the other way round. Positions may be off by less than one grid step in total, but
    // texture coordinates must match exactly.
    const glm::vec2 askew = glm::abs(b.position - glm::vec2(c.position.x, a.position.y)) +
                            glm::abs(d.position - glm::vec2(a.position.x, c.position.y));
    return askew.x + askew.y < 1.0f / grid && b.uv == glm::vec2(c.uv.x, a.uv.y) && d.uv == glm::vec2(a.uv.x, c.uv.y) &&
           HaveOneColor(a, b) && HaveOneColor(a, c) && HaveOneColor(a, d);
}

std::uint64_t HashOf(const Figure& figure) {
    std::uint64_t hash = CombineHash(1, figure.sheet != nullptr ? figure.sheet->number : 0);
    hash = CombineHash(hash, std::uint64_t(Bits(figure.tint)) << 1 | (figure.blend == Blend::Add));
    for (const glm::ivec2& pair : {figure.box.from, figure.box.to, figure.start, figure.step})
        hash = CombineHash(hash, Bits(pair));
    return hash;
}

void AddRectangle(const Batch& batch, const Vertex& first, const Vertex& opposite, std::vector<Figure>& figures) {
    const Point a = OnGrid(first.position), b = OnGrid(opposite.position);
    // A pixel belongs to the box if its centre is on the first edge, but not if it is on the last.
    // From 1.5 to 3.5, these are pixels 1 and 2, so rectangles that share an edge neither overlap
    // nor leave a gap.
    const PixelBox whole{PixelFrom(glm::min(a, b)), PixelFrom(glm::max(a, b))};
    Figure figure{.box = whole.Within(batch.clip), .tint = ColorOf(first), .blend = batch.blend};
    if (figure.box.IsEmpty() || figure.tint.a == 0) return;
    if (!IsPlain(batch, first, opposite)) {
        // Start from the whole rectangle's corner, so that a pixel looks the same however the rectangle is clipped.
        const glm::dvec2 texel = TexelOf(*batch.sheet, first);
        // In texels per pixel, and negative along an axis where the picture is mirrored. If 10
        // pixels from position 0 show 20 texels from the sheet's edge, the slope is 2, and the
        // first pixel's centre is at -0.5 + 2 * 0.5 = 0.5.
        const glm::dvec2 slope = (TexelOf(*batch.sheet, opposite) - texel) / glm::dvec2(b - a) * double(grid);
        const glm::dvec2 toCorner = glm::dvec2(whole.from) + 0.5 - glm::dvec2(a) / double(grid);
        figure.sheet = batch.sheet;
        figure.step = texels::Step(slope);
        figure.start = texels::Place(texel + slope * toCorner) + figure.step * (figure.box.from - whole.from);
    }
    figure.hash = HashOf(figure);
    figures.push_back(figure);
}

/// Pixels exactly on an edge belong to the triangle to the right of the edge, or below it.
Triangle::Edge EdgeBetween(Point from, Point to) {
    // `AddTriangle` orders the corners so that the inside is on the right of each edge. An edge
    // that goes up is therefore on the left side, and a level one that goes right is at the top.
    const bool isOwn = to.y < from.y || (to.y == from.y && to.x > from.x);
    // The value for the centre of pixel (0, 0), and its change per pixel. Values are whole numbers
    // and 0 counts as inside, so taking off 1 excludes just the pixels exactly on an edge that
    // isn't owned.
    return {Cross(from, to, Point(grid / 2)) - !isOwn, (from.y - to.y) * grid, (to.x - from.x) * grid};
}

template <class Value> Triangle::Slope<Value> SlopeBetween(const Point (&p)[3], Value a, Value b, Value c) {
    // Finds the plane through the values at the three corners, as a value at pixel (0, 0) and its
    // change per pixel. The area mustn't be 0. If a value rises from 0 to 10 over 5 pixels to the
    // right of the corner at (0, 0), it changes by 2 per pixel and starts with 1 at the first
    // centre.
    const double perArea = double(grid) / double(Cross(p[0], p[1], p[2]));
    const glm::dvec2 toB = glm::dvec2(p[1] - p[0]) * perArea, toC = glm::dvec2(p[2] - p[0]) * perArea;
    const Value right = (b - a) * toC.y - (c - a) * toB.y, down = (c - a) * toB.x - (b - a) * toC.x;
    const glm::dvec2 toFirstPixel = 0.5 - glm::dvec2(p[0]) / double(grid);
    return {a + right * toFirstPixel.x + down * toFirstPixel.y, right, down};
}

void AddTriangle(const Batch& batch, const Vertex* a, const Vertex* b, const Vertex* c, std::vector<Figure>& figures,
                 std::vector<Triangle>& triangles) {
    Point p[] = {OnGrid(a->position), OnGrid(b->position), OnGrid(c->position)};
    const std::int64_t area = Cross(p[0], p[1], p[2]);
    // The vertices are swapped along with their points, so that colours and texture coordinates
    // stay with their corners.
    if (area < 0) std::swap(p[1], p[2]), std::swap(b, c);
    const PixelBox whole{PixelFrom(glm::min(glm::min(p[0], p[1]), p[2])),
                         PixelFrom(glm::max(glm::max(p[0], p[1]), p[2]))};
    Figure figure{.box = whole.Within(batch.clip), .tint = ColorOf(*a), .blend = batch.blend};
    if (area == 0 || figure.box.IsEmpty() || (a->a | b->a | c->a) == 0) return;

    Triangle triangle{{EdgeBetween(p[0], p[1]), EdgeBetween(p[1], p[2]), EdgeBetween(p[2], p[0])}};
    if (!IsPlain(batch, *a, *b) || !IsPlain(batch, *a, *c)) {
        // The sheet is only set here, so a plain triangle is drawn and hashed as one without a
        // sheet.
        const TextureSheet& sheet = *(figure.sheet = batch.sheet);
        triangle.texels = SlopeBetween(p, TexelOf(sheet, *a), TexelOf(sheet, *b), TexelOf(sheet, *c));
    }
    triangle.hasOneColor = HaveOneColor(*a, *b) && HaveOneColor(*a, *c);
    const auto colorOf = [](const Vertex* vertex) { return glm::dvec4(vertex->r, vertex->g, vertex->b, vertex->a); };
    if (!triangle.hasOneColor) triangle.colors = SlopeBetween(p, colorOf(a), colorOf(b), colorOf(c));

    figure.hash = HashOf(figure);
    // Different triangles can share a box and a tint, so the corners have to be part of the hash.
    for (const Vertex* corner : {a, b, c})
        for (const std::uint64_t bits :
             {Bits(corner->position), Bits(corner->uv), std::uint64_t(Bits(ColorOf(*corner)))})
            figure.hash = CombineHash(figure.hash, bits);
    figure.triangle = static_cast<int>(triangles.size());
    triangles.push_back(triangle);
    figures.push_back(figure);
}

/// Returns the first and the last texel that these pixels of a rectangle read.
std::pair<glm::ivec2, glm::ivec2> TexelsUnder(const Figure& figure, const PixelBox& part) {
    // A mirrored picture is read backwards, so either end can be the lower one. The 1 added below
    // stands for the neighbour that smoothing reads: places in texels 3 to 7 need texels 3 to 8.
    const glm::ivec2 a = figure.PlaceAt(part.from) >> 16, b = figure.PlaceAt(part.to - 1) >> 16;
    const glm::ivec2 most = figure.sheet->bitmap.Size() - 2;
    return {glm::clamp(glm::min(a, b), {0, 0}, most), glm::clamp(glm::max(a, b), {0, 0}, most) + 1};
}

} // namespace

/// The limit is longer than any step that matters, but short enough for an int to contain the sum of a few steps.
glm::ivec2 texels::Step(glm::dvec2 texels) {
    const auto fixed = [](double part) { return Rounded(std::clamp(part, -4200.0, 4200.0) * one); };
    return {fixed(texels.x), fixed(texels.y)};
}
// The extra 1/512 lifts a place that rounding left just below a texel, such as 2.9999, so that a
// shift finds texel 3 and not 2.
glm::ivec2 texels::Place(glm::dvec2 texels) { return Step(texels) + one / 512; }

bool Triangle::Touches(const PixelBox& box) const {
    return std::ranges::all_of(edges, [&](const Edge& edge) {
        // Tests the box's corner that is farthest inside this edge. If even that one is outside,
        // so is the whole box. The reverse isn't certain: each edge may accept a different corner
        // though no pixel is inside all three.
        return edge.At(edge.right > 0 ? box.to.x - 1 : box.from.x, edge.down > 0 ? box.to.y - 1 : box.from.y) >= 0;
    });
}

glm::ivec2 Triangle::Span(int y, int from, int to) const {
    for (const Edge& edge : edges) { // each edge can cut off one side
        const std::int64_t atFirst = edge.At(from, y), atLast = atFirst + edge.right * (to - 1 - from);
        if (atFirst < 0 && atLast < 0) return {0, 0};
        // Rounds up to the first pixel inside. With -300 at the first pixel and 256 more at each
        // step, it skips (255 + 300) / 256 = 2 pixels. The other case rounds down and adds 1,
        // since `to` is exclusive.
        if (atFirst < 0) from += static_cast<int>((edge.right - 1 - atFirst) / edge.right);
        else if (atLast < 0) to = from + static_cast<int>(atFirst / -edge.right) + 1;
    }
    return {from, to};
}

void Figure::Read(const Batch& batch, std::vector<Figure>& figures, std::vector<Triangle>& triangles) {
    const auto& indices = batch.indices;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex &a = batch.vertices[indices[i]], &b = batch.vertices[indices[i + 1]],
                     &c = batch.vertices[indices[i + 2]];
        if (!IsInReach(a, b, c, batch.clip)) continue;
        // Matches indices such as 0 1 2 0 2 3, where both triangles share the diagonal from a to
        // c.
        const bool hasTwin = i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2];
        if (hasTwin && IsUpright(a, b, c, batch.vertices[indices[i + 5]])) {
            AddRectangle(batch, a, c, figures);
            // Skips the twin, which the rectangle already contains.
            i += 3;
        } else {
            AddTriangle(batch, &a, &b, &c, figures, triangles);
        }
    }
}

bool Figure::HidesAllBelow(const PixelBox& part) const {
    // Added light and translucent tints let what is below shine through, however solid the texels
    // are.
    if (tint.a < 255 || blend != Blend::Normal) return false;
    if (sheet == nullptr) return true;
    const auto [first, last] = TexelsUnder(*this, part);
    return sheet->coverage.IsSolid(first, last);
}

bool Figure::ShowsNothing(const PixelBox& part) const {
    // Without a sheet there is only the tint, and figures with no alpha at all were left out when
    // they were read.
    if (sheet == nullptr) return false;
    const auto [first, last] = TexelsUnder(*this, part);
    return sheet->coverage.IsClear(first, last);
}

} // namespace engine
