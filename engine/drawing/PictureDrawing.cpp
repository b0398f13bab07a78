/*
 * Turns rectangles in units into textured triangles for the painter. Each function requests a
 * texture in the size that the placement gives it in pixels, and draws nothing if it gets none. It
 * then cuts the rectangle into parts with matching texture coordinates, and a brush applies
 * placement, tint and blending to them. Sliced pictures without borders are simply stretched, and
 * those with a material get it as a second pass over their face.
 */
#include "engine/drawing/PictureDrawing.h"

#include "engine/drawing/PictureStore.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace engine {

glm::vec2 Placement::Scale() const { return {glm::length(right), glm::length(down)}; }

Placement Placement::OnWholePixels(glm::vec2 size) const {
    // How far the far corner is shifted sideways by the rotation. Tiny rounding errors still count
    // as upright.
    const bool isTurned = std::abs(right.y * size.x) + std::abs(down.x * size.y) > 0.01f; // pixels
    if (isTurned || right.x <= 0 || down.y <= 0 || size.x <= 0 || size.y <= 0) return *this;
    // Keeps at least one pixel, so thin lines don't vanish. From 10.4 with a width of 20.3, the
    // edges become 10 and 31, and a unit is stretched to 21 / 20.3 pixels.
    const glm::vec2 from = glm::round(origin), to = glm::max(glm::round(At(size)), from + 1.0f);
    return {from, {(to.x - from.x) / size.x, 0}, {0, (to.y - from.y) / size.y}};
}

namespace drawing {
namespace {

/// Draws parts of one texture, or plain colour. Rectangles are in units, and have texture coordinates.
class Brush {
public:
    Brush(const Texture* texture, const Placement& placement, const PictureStyle& style)
        : texture(texture), placement(placement), blend(style.blend) {
        corner.SetColor(style.color);
    }

    void Rectangle(glm::vec2 from, glm::vec2 to, glm::vec2 uvFrom, glm::vec2 uvTo) {
        // Skips the empty parts that slicing and tiling produce. Written as a negation so that NaN
        // is skipped too.
        if (!(from.x < to.x && from.y < to.y)) return;
        const std::array corners{Corner(from, uvFrom), Corner({to.x, from.y}, {uvTo.x, uvFrom.y}), Corner(to, uvTo),
                                 Corner({from.x, to.y}, {uvFrom.x, uvTo.y})};
        Painter::Triangles(texture, corners, rectangleIndices, blend);
    }
    /// Repeats the texture over the rectangle, aligned so that a tile begins at `start`.
    void Tiles(glm::vec2 from, glm::vec2 to, glm::vec2 tile, glm::vec2 start) {
        // The last tile that begins at or before the rectangle. With a start of 5 and tiles of 10,
        // a rectangle from 0 gets its first tile at -5.
        const glm::vec2 first = start + glm::floor((from - start) / tile) * tile;
        for (float y = first.y; y < to.y; y += tile.y)
            for (float x = first.x; x < to.x; x += tile.x) {
                // Tiles at the edges are cut, not squeezed: of the tile at -5, the part from 0 is
                // drawn with texture coordinates from 0.5.
                const glm::vec2 place(x, y), low = glm::max(place, from), high = glm::min(place + tile, to);
                Rectangle(low, high, (low - place) / tile, (high - place) / tile);
            }
    }
    // Returns a copy of the one stored vertex, whose tint was set by the constructor.
    Vertex Corner(glm::vec2 units, glm::vec2 uv) {
        corner.position = placement.At(units);
        corner.uv = uv;
        return corner;
    }

    const Texture* texture;
    // Only a reference, so the placement has to outlive the brush.
    const Placement& placement;
    Blend blend;

private:
    Vertex corner;
};

const Texture* Find(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style) {
    // Outside of a frame, or if fully transparent, no texture is requested, so none is drawn
    // needlessly.
    if (!Painter::IsActive() || style.color.a <= 0) return nullptr;
    return picture.At(size * placement.Scale(), style.greyscale);
}

/// Returns a point on the edge of a square from -1 to 1. `turn` is its direction in full turns, clockwise from the top.
glm::vec2 OnSquare(float turn) {
    const float angle = turn * glm::radians(360.0f);
    const glm::vec2 direction(std::sin(angle), -std::cos(angle));
    // Pushes the point from the circle out to the square: an eighth of a turn gives about (0.71,
    // -0.71), which becomes (1, -1).
    return direction / std::max(std::abs(direction.x), std::abs(direction.y));
}

void Radial(Brush& brush, glm::vec2 size, float amount, bool reversed) {
    // A fan around the centre, with a vertex at each corner of the rectangle that it passes.
    std::array<Vertex, 7> fan;
    int count = 0;
    const auto add = [&](glm::vec2 place) {
        // The share of the rectangle serves as both position and texture coordinate, so the
        // picture stays in place while the fan opens.
        const glm::vec2 uv = place * 0.5f + 0.5f;
        fan[count++] = brush.Corner(uv * size, uv);
    };
    add({0, 0});
    // The stops are the middle of the top edge, the four corners, and the top again. An amount of
    // 0.5 adds points at 0, 0.125, 0.375 and 0.5, which makes three triangles with the centre.
    for (const float stop : {0.0f, 0.125f, 0.375f, 0.625f, 0.875f, 1.0f}) {
        const float turn = std::min(stop, amount);
        add(OnSquare(reversed ? -turn : turn));
        if (stop >= amount) break;
    }
    // At most six points on the edge, so five triangles.
    std::array<int, 15> indices;
    for (int i = 0; i < count - 2; ++i) indices[i * 3] = 0, indices[i * 3 + 1] = i + 1, indices[i * 3 + 2] = i + 2;
    Painter::Triangles(brush.texture, std::span(fan).first(count), std::span(indices).first((count - 2) * 3),
                       brush.blend);
}

/// Covers a panel's face with its material. Round corners are drawn as steps, which the faint grain hides.
void Cover(const Picture::Material& material, const Placement& placement, glm::vec2 size, const PictureStyle& style,
           float scale) {
    const Texture* texture = Find(material.picture, placement, material.picture.Size() * scale, style);
    if (texture == nullptr) return;
    const glm::vec2 from = glm::vec2(material.inset.x, material.inset.y) * scale;
    const glm::vec2 to = size - glm::vec2(material.inset.z, material.inset.w) * scale;
    // Opposite corners may meet but not overlap, so the radius is at most half of the face.
    const float radius = std::min({material.radius * scale, (to.x - from.x) / 2, (to.y - from.y) / 2});
    // If a texel is almost as large as a pixel, make it exactly as large, so that no seams are visible.
    glm::vec2 tile = material.picture.Size() * scale;
    const glm::vec2 sharp = glm::vec2(texture->Size()) / placement.Scale();
    if (glm::distance(sharp, tile) < 0.02f * tile.x) tile = sharp;

    Brush brush(texture, placement, style);
    // Where each step begins and ends, and how far it is indented, as shares of the radius.
    constexpr float depths[] = {0, 0.13f, 0.3f, 0.55f, 1}, indents[] = {0.7f, 0.4f, 0.2f, 0.04f};
    // With a radius of 10, the first strip is 1.3 high and indented by 7 on both sides. Each strip
    // is mirrored at the bottom. All tiles are aligned to the same point, so the pattern continues
    // from strip to strip.
    for (int step = 0; step < 4; ++step) {
        const float near = depths[step] * radius, far = depths[step + 1] * radius, indent = indents[step] * radius;
        brush.Tiles({from.x + indent, from.y + near}, {to.x - indent, from.y + far}, tile, {0, 0});
        brush.Tiles({from.x + indent, to.y - far}, {to.x - indent, to.y - near}, tile, {0, 0});
    }
    brush.Tiles({from.x, from.y + radius}, {to.x, to.y - radius}, tile, {0, 0});
}

} // namespace

void Plain(const Placement& placement, glm::vec2 size, const Color& color) {
    Brush(nullptr, placement, {color}).Rectangle({0, 0}, size, {0, 0}, {1, 1});
}

void Stretched(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style) {
    if (const Texture* texture = Find(picture, placement, size, style))
        Brush(texture, placement, style).Rectangle({0, 0}, size, {0, 0}, {1, 1});
}

void Sliced(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style,
            float borderScale) {
    const glm::vec4 border = picture.Border();
    if (border == glm::vec4(0)) return Stretched(picture, placement, size, style);
    const glm::vec2 whole = picture.Size();
    const glm::vec2 before(border.x, border.y), after(border.z, border.w);
    // How often the borders fit into the rectangle, per axis. The lower limit avoids a division by
    // zero if an axis has no borders.
    const glm::vec2 room = size / glm::max((before + after) * borderScale, glm::vec2(1e-6f));
    // Borders of 20 + 20 in a width of 30 give a room of 0.75, so all corners shrink to 15, in
    // both directions alike.
    const float scale = borderScale * std::min({1.0f, room.x, room.y});
    // Requested in the size at which the corners appear, not in that of the rectangle, so the
    // corners are sharp.
    const Texture* texture = Find(picture, placement, whole * scale, style);
    if (texture == nullptr) return;

    const glm::vec2 places[] = {{0, 0}, before * scale, size - after * scale, size};
    const glm::vec2 uvs[] = {{0, 0}, before / whole, 1.0f - after / whole, {1, 1}};
    // The first and last pixel of the stretched middle show its first and last texel, without any of the corners.
    const glm::vec2 pixels = (places[2] - places[1]) * placement.Scale();
    const glm::vec2 texels = (uvs[2] - uvs[1]) * glm::vec2(texture->Size());
    // Zero unless the middle is enlarged. For 10 texels on 100 pixels it is 0.5 * 90 / 99 = 0.45
    // texels, which puts the centre of the first pixel on the centre of the first texel.
    const glm::vec2 inset =
        0.5f * glm::max(pixels - texels, 0.0f) / glm::max(pixels - 1.0f, 1.0f) / glm::vec2(texture->Size());
    const glm::vec2 middle[] = {uvs[1] + inset, uvs[2] - inset};
    Brush brush(texture, placement, style);
    for (int y = 0; y < 3; ++y) {
        // Only the middle row and column use the inset; the outer ones reach up to the cut.
        const float top = y == 1 ? middle[0].y : uvs[y].y, bottom = y == 1 ? middle[1].y : uvs[y + 1].y;
        for (int x = 0; x < 3; ++x) {
            const float left = x == 1 ? middle[0].x : uvs[x].x, right = x == 1 ? middle[1].x : uvs[x + 1].x;
            brush.Rectangle({places[x].x, places[y].y}, {places[x + 1].x, places[y + 1].y}, {left, top},
                            {right, bottom});
        }
    }
    // Comes last, to lie on top of the slices, and uses the reduced scale so that its inset and
    // radius match the shrunken corners.
    if (const Picture::Material* material = picture.GetMaterial()) Cover(*material, placement, size, style, scale);
}

void Tiled(const Picture& picture, const Placement& placement, glm::vec2 size, const PictureStyle& style,
           glm::vec2 offset) {
    const glm::vec2 tile = picture.Size();
    // The texture is for a single tile, however large the rectangle is.
    const Texture* texture = Find(picture, placement, tile, style);
    if (texture != nullptr) Brush(texture, placement, style).Tiles({0, 0}, size, tile, offset);
}

void Filled(const Picture& picture, const Placement& placement, glm::vec2 size, FillMethod method, float amount,
            bool reversed, const PictureStyle& style) {
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (amount == 0) return;
    const Texture* texture = Find(picture, placement, size, style);
    if (texture == nullptr) return;
    Brush brush(texture, placement, style);
    if (method == FillMethod::Radial) return Radial(brush, size, amount, reversed);

    glm::vec2 from(0), to(1);
    // Moves one edge and leaves the other three. As y points down, a vertical amount of 0.25 moves
    // the top edge to 0.75, which leaves the bottom quarter.
    if (method == FillMethod::Horizontal) (reversed ? from.x : to.x) = reversed ? 1 - amount : amount;
    else (reversed ? to.y : from.y) = reversed ? amount : 1 - amount;
    brush.Rectangle(from * size, to * size, from, to);
}

} // namespace drawing
} // namespace engine
