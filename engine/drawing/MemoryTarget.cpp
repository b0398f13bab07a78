/*
 * Draws a frame's triangles into a bitmap in memory, on the processor. `Redraw` cuts the part into
 * horizontal bands, and each band walks through the frame, which hands its batches back to `Draw`.
 * `Draw` sends pairs of triangles that form an upright rectangle of one colour to `DrawRectangle`,
 * and the others to `DrawTriangle`. Both put the corners on the grid, find the pixels within the
 * clip, and pass one row at a time to the functions in `rows`. They share the row buffers, which
 * `Draw` must size first.
 */
#include "engine/drawing/MemoryTarget.h"

#include "engine/core/InParallel.h"
#include "engine/drawing/Frame.h"
#include "engine/drawing/PixelRows.h"
#include "engine/drawing/Texture.h"

#include <algorithm>
#include <cmath>
#include <glm/vec4.hpp>
#include <glm/vector_relational.hpp>

namespace engine {
namespace {

// Corners are put on a grid of 1/256 pixel: whole numbers decide without error which of two neighbouring triangles a
// pixel belongs to, so that seams are neither left out nor drawn twice.
using Point = glm::i64vec2;
constexpr std::int64_t grid = 256;
constexpr float farthest = 1e6f; // pixels

constexpr int pixelsOfABand = 60'000; // fewer aren't worth another walk through the frame
constexpr int mostBands = 8, mostThreads = 4;

// Each thread has its own set, so bands drawn at the same time don't overwrite each other's rows.
thread_local std::vector<Pixel> samples, upper, lower; // rows on their way

std::int64_t Rounded(double value) { return static_cast<std::int64_t>(value + (value < 0 ? -0.5 : 0.5)); }
Point OnGrid(glm::vec2 position) { return {Rounded(position.x * grid), Rounded(position.y * grid)}; }
/// The first pixel whose middle isn't before this point.
glm::ivec2 PixelFrom(Point point) { return (point + grid / 2 - std::int64_t(1)) >> std::int64_t(8); }
std::int64_t Cross(Point a, Point b, Point p) { return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x); }

/// Pixels exactly on an edge belong to the triangle right of or below it.
bool OwnsEdge(Point a, Point b) { return b.y < a.y || (b.y == a.y && b.x > a.x); }

Pixel ColorOf(const Vertex& vertex) { return {vertex.r, vertex.g, vertex.b, vertex.a}; }
glm::vec4 ToVector(const Pixel& pixel) { return {pixel.r, pixel.g, pixel.b, pixel.a}; }
bool IsPlain(const Batch& batch, const Vertex& a, const Vertex& b) {
    return batch.sheet == nullptr || (a.uv == b.uv && a.uv == batch.sheet->whiteSpot);
}

// The middles of texels become whole numbers: on a sheet 100 texels wide, a `uv.x` of 0.005 gives
// 0.
glm::dvec2 TexelOf(const Batch& batch, const Vertex& vertex) {
    return glm::dvec2(vertex.uv) * glm::dvec2(batch.sheet->bitmap.Size()) - 0.5;
}
/// As `rows` counts. No step that matters is as long as the limit, and three of them still fit into a number.
glm::ivec2 Fixed(glm::dvec2 texels) {
    texels = glm::clamp(texels, -4200.0, 4200.0) * double(rows::texel);
    return {Rounded(texels.x), Rounded(texels.y)};
}

bool IsInReach(const Vertex& a, const Vertex& b, const Vertex& c, const PixelBox& clip) {
    const glm::vec2 low = glm::min(glm::min(a.position, b.position), c.position);
    const glm::vec2 high = glm::max(glm::max(a.position, b.position), c.position);
    const glm::vec2 sum = glm::abs(a.position) + glm::abs(b.position) + glm::abs(c.position);
    // The limit keeps the products in `Cross` far within 64 bits: 1e6 pixels are 2.56e8 steps of
    // the grid. A position that is NaN fails the comparison, so its triangle is skipped as well.
    return high.y > clip.from.y && low.y < clip.to.y && high.x > clip.from.x && low.x < clip.to.x &&
           sum.x + sum.y < farthest;
}

bool IsUpright(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    // The corners must run a, b, c, d, with b level with a, and d level with c. Texture and colour
    // must fit too, since `DrawRectangle` only gets a and c.
    const glm::vec2 askew = glm::abs(b.position - glm::vec2(c.position.x, a.position.y)) +
                            glm::abs(d.position - glm::vec2(a.position.x, c.position.y));
    return askew.x + askew.y < 1.0f / grid && b.uv == glm::vec2(c.uv.x, a.uv.y) && d.uv == glm::vec2(a.uv.x, c.uv.y) &&
           ColorOf(a) == ColorOf(b) && ColorOf(a) == ColorOf(c) && ColorOf(a) == ColorOf(d);
}

/// Something that changes evenly over a triangle.
template <class Value> struct Slope {
    Slope(const Point (&p)[3], Value a, Value b, Value c) : origin(glm::dvec2(p[0]) / double(grid)), start(a) {
        using Number = typename Value::value_type;
        // The area is never zero here, since `DrawTriangle` returns before that.
        const double perArea = double(grid) / double(Cross(p[0], p[1], p[2]));
        const glm::dvec2 toB = glm::dvec2(p[1] - p[0]) * perArea, toC = glm::dvec2(p[2] - p[0]) * perArea;
        right = (b - a) * Number(toC.y) - (c - a) * Number(toB.y);
        down = (c - a) * Number(toB.x) - (b - a) * Number(toC.x);
    }
    Value At(int x, int y) const {
        using Number = typename Value::value_type;
        return start + right * Number(x + 0.5 - origin.x) + down * Number(y + 0.5 - origin.y);
    }

    glm::dvec2 origin;
    Value start, right, down;
};

} // namespace

void MemoryTarget::Redraw(const Frame& frame, const PixelBox& part) {
    const glm::ivec2 size = part.Size();
    // 400 x 300 pixels give 2 bands; a screen of 1920 x 1080 would give 34 and gets 8. Even an
    // empty part counts as one band.
    const int bands = std::clamp(size.x * size.y / pixelsOfABand, 1, mostBands);
    InParallel(bands, std::min(mostThreads, bands / 2), [&](std::size_t band) {
        // A band ends exactly where the next begins, so rounding leaves no row out: 100 rows from
        // 10 on, in 3 bands, are cut at 43 and 76.
        const auto top = [&](std::size_t of) { return part.from.y + size.y * static_cast<int>(of) / bands; };
        frame.DrawOnto(*this, {{part.from.x, top(band)}, {part.to.x, top(band + 1)}});
    });
}

void MemoryTarget::Clear(const Color& color) {
    Vertex filled;
    filled.SetColor(color.WithAlpha(1));
    for (int y = 0; y < Size().y; ++y) rows::Fill(bitmap.Row(y), Size().x, ColorOf(filled), Blend::Normal);
}

void MemoryTarget::Draw(const Batch& whole) {
    for (auto* row : {&samples, &upper, &lower}) row->resize(Size().x + rows::spare);
    Batch batch = whole;
    // The drawing methods write to the bitmap without checking, so the clip has to lie within it.
    batch.clip = whole.clip.Within({{0, 0}, Size()});
    const auto& indices = batch.indices;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex &a = batch.vertices[indices[i]], &b = batch.vertices[indices[i + 1]],
                     &c = batch.vertices[indices[i + 2]];
        if (!IsInReach(a, b, c, batch.clip)) continue;
        // Looks for a, b, c followed by a, c, d, which is how a four-cornered shape is cut along
        // its diagonal.
        const bool hasTwin = i + 5 < indices.size() && indices[i + 3] == indices[i] && indices[i + 4] == indices[i + 2];
        if (hasTwin && IsUpright(a, b, c, batch.vertices[indices[i + 5]])) {
            DrawRectangle(batch, a, c);
            i += 3;
        } else {
            DrawTriangle(batch, &a, &b, &c);
        }
    }
}

void MemoryTarget::DrawRectangle(const Batch& batch, const Vertex& first, const Vertex& opposite) {
    const Point a = OnGrid(first.position), b = OnGrid(opposite.position);
    // A side from 0.5 to 2.5 covers pixels 0 and 1: a middle on the near edge counts, one on the
    // far edge doesn't.
    const PixelBox whole{PixelFrom(glm::min(a, b)), PixelFrom(glm::max(a, b))}, box = whole.Within(batch.clip);
    if (box.IsEmpty()) return;
    const int count = box.Size().x;
    const Pixel tint = ColorOf(first);
    if (IsPlain(batch, first, opposite)) {
        for (int y = box.from.y; y < box.to.y; ++y) rows::Fill(&bitmap.At(box.from.x, y), count, tint, batch.blend);
        return;
    }

    // Counted from the rectangle's own corner, so that a pixel is the same whatever part of the screen is drawn.
    const Bitmap& sheet = batch.sheet->bitmap;
    // A side without length would have left the box empty, so this never divides by zero. A
    // mirrored rectangle can give a negative slope.
    const glm::dvec2 slope = (TexelOf(batch, opposite) - TexelOf(batch, first)) / glm::dvec2(b - a) * double(grid);
    const glm::dvec2 toCorner = glm::dvec2(whole.from) + 0.5 - glm::dvec2(a) / double(grid);
    const glm::ivec2 step = Fixed(slope);
    const glm::ivec2 start = Fixed(TexelOf(batch, first) + slope * toCorner) + step * (box.from - whole.from);

    // Most of what stands still has a texel for each pixel, and is laid on as it is.
    constexpr int slack = rows::texel / 512;
    const int left = (start.x + slack) / rows::texel;
    const bool isAligned = std::abs(start.x - left * rows::texel) < slack && step.x == rows::texel && left >= 0 &&
                           left + count + rows::spare <= sheet.Size().x;
    int upperRow = -1, lowerRow = -1;
    const auto rowOf = [&](int row, std::vector<Pixel>& kept, int& keptRow) {
        if (isAligned) return &sheet.At(left, row);
        if (std::exchange(keptRow, row) != row) rows::Stretch(kept.data(), count, sheet, row, start.x, step.x);
        return std::as_const(kept).data();
    };
    for (int y = box.from.y; y < box.to.y; ++y) {
        // Stopping at the last row makes its share 0, so the row below it is never asked for.
        const int place =
            std::clamp(start.y + step.y * (y - box.from.y) + slack, 0, (sheet.Size().y - 1) * rows::texel);
        const int row = place / rows::texel, share = place % rows::texel / 256;
        // Going down, the former lower row becomes the upper one: after rows 4 and 5 come 5 and 6,
        // and only 6 is stretched.
        if (row == lowerRow) upper.swap(lower), std::swap(upperRow, lowerRow);
        const Pixel* pixels = rowOf(row, upper, upperRow);
        if (share > 0) {
            rows::Between(samples.data(), pixels, rowOf(row + 1, lower, lowerRow), count, share);
            pixels = samples.data();
        }
        rows::Lay(&bitmap.At(box.from.x, y), pixels, count, tint, batch.blend);
    }
}

void MemoryTarget::DrawTriangle(const Batch& batch, const Vertex* a, const Vertex* b, const Vertex* c) {
    Point p[] = {OnGrid(a->position), OnGrid(b->position), OnGrid(c->position)};
    const std::int64_t area = Cross(p[0], p[1], p[2]);
    if (area == 0) return;
    // The edge tests need a positive area. The vertices are swapped along with the points, so that
    // colours and texels stay with their corners.
    if (area < 0) std::swap(p[1], p[2]), std::swap(b, c);
    const PixelBox box = batch.clip.Within(
        {PixelFrom(glm::min(glm::min(p[0], p[1]), p[2])), PixelFrom(glm::max(glm::max(p[0], p[1]), p[2]))});

    const bool isPlain = IsPlain(batch, *a, *b) && IsPlain(batch, *a, *c);
    const bool hasOneColor = ColorOf(*a) == ColorOf(*b) && ColorOf(*a) == ColorOf(*c);
    const auto texelOf = [&](const Vertex* vertex) { return isPlain ? glm::dvec2(0) : TexelOf(batch, *vertex); };
    const Slope<glm::dvec2> texels(p, texelOf(a), texelOf(b), texelOf(c));
    const Slope<glm::vec4> colors(p, ToVector(ColorOf(*a)), ToVector(ColorOf(*b)), ToVector(ColorOf(*c)));
    const bool hasEvenRows = glm::all(glm::lessThan(glm::abs(colors.right), glm::vec4(1e-4f))); // a sky, say
    constexpr Pixel white{255, 255, 255, 255};

    for (int y = box.from.y; y < box.to.y; ++y) {
        std::int64_t first = 0, end = box.Size().x; // each edge cuts off one side of the row
        for (int edge = 0; edge < 3; ++edge) {
            const Point from = p[edge], to = p[(edge + 1) % 3];
            // Edges that aren't owned lose 1, so that 0, a middle exactly on the edge, falls
            // outside.
            const std::int64_t inside = Cross(from, to, Point(box.from.x, y) * grid + grid / 2) - !OwnsEdge(from, to);
            // How much `inside` changes from one pixel to the next. It is 0 for a level edge,
            // which keeps the whole row or none of it.
            const std::int64_t gain = (from.y - to.y) * grid;
            // With -1000 inside and a gain of 512, pixel 2 is the first to reach 0 or more: (511 +
            // 1000) / 512 = 2.
            if (inside < 0 && gain > 0) first = std::max(first, (gain - 1 - inside) / gain);
            else if (inside < 0) end = 0;
            else if (gain < 0) end = std::min(end, inside / -gain + 1);
        }
        if (first >= end) continue;
        const int x = box.from.x + static_cast<int>(first), count = static_cast<int>(end - first);
        if (isPlain && hasEvenRows) {
            // Any x would do, since the colour hardly changes along the row.
            const glm::u8vec4 bytes = glm::clamp(colors.At(0, y) + 0.5f, 0.0f, 255.0f);
            rows::Fill(&bitmap.At(x, y), count, {bytes.r, bytes.g, bytes.b, bytes.a}, batch.blend);
            continue;
        }
        if (!isPlain)
            rows::Sample(samples.data(), count, batch.sheet->bitmap, Fixed(texels.At(x, y)), Fixed(texels.right));
        glm::vec4 color = colors.At(x, y);
        // With several colours, the tint is worked into the samples here, and `Lay` gets white so
        // as not to tint twice. A sample of 128 under a colour of 128 gives 64.
        for (int i = 0; i < count && !hasOneColor; ++i, color += colors.right) {
            const glm::vec4 tinted = isPlain ? color : color * ToVector(samples[i]) * (1 / 255.0f);
            const glm::u8vec4 bytes = glm::clamp(tinted + 0.5f, 0.0f, 255.0f);
            samples[i] = {bytes.r, bytes.g, bytes.b, bytes.a};
        }
        rows::Lay(&bitmap.At(x, y), samples.data(), count, hasOneColor ? ColorOf(*a) : white, batch.blend);
    }
}

} // namespace engine
