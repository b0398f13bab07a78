/*
 * Draws a tinted area with a rounded hole over another object's rectangle, and decides which
 * touches it takes. Both the drawing and the touch test look up the hole's current place, so it
 * can move freely, and both ignore a hole whose object is inactive.
 */
#include "engine/ui/Cutout.h"

#include "engine/drawing/PictureDrawing.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

static const Registered<Cutout> registeredCutout;

void Cutout::Describe(Fields& f) {
    Graphic::Describe(f);
    f("hole", hole)("cornerRadius", cornerRadius)("letsTouchesThrough", letsTouchesThrough);
}

bool Cutout::TakesTouch(glm::vec2 screen) const {
    // Without an active hole, the whole graphic takes touches.
    const bool isInHole = hole && hole->Owner().IsActive() && hole->ContainsScreenPoint(screen);
    return Graphic::TakesTouch(screen) && !(letsTouchesThrough && isInHole);
}

void Cutout::Draw(const Placement& placement, glm::vec2 size, const Color& tint) {
    // The hole's corners, measured from the upper left corner of this graphic, with y pointing down.
    glm::vec2 from(0), to(0);
    if (hole && hole->Owner().IsActive()) {
        const engine::Rect own = Rect().LocalRect(), screen = hole->ScreenRect();
        const glm::vec2 low = Rect().ScreenToLocal(screen.min), high = Rect().ScreenToLocal(screen.max);
        // Flips y and limits the hole to this graphic. A hole that lies completely outside ends up
        // empty.
        from = glm::clamp(glm::vec2(low.x - own.min.x, own.max.y - high.y), glm::vec2(0), size);
        // The lower limit is `from`, so the hole's size can't become negative.
        to = glm::clamp(glm::vec2(high.x - own.min.x, own.max.y - low.y), from, size);
    }
    static std::vector<Vertex> vertices; // static, so that their memory is reused
    static std::vector<int> indices;
    vertices.clear();
    indices.clear();
    const auto add = [&](glm::vec2 units) {
        vertices.emplace_back().position = placement.At(units);
        vertices.back().SetColor(tint);
        return static_cast<int>(vertices.size()) - 1;
    };
    // Draws a ring between the edges of this graphic and of the hole, corner by corner.
    constexpr int steps = 8;
    // Half the hole's length is the limit, since larger arcs would overlap. Without a hole the
    // radius is 0, the inner points meet in the upper left corner, and the ring covers the whole
    // graphic.
    const float radius = std::min({cornerRadius, (to.x - from.x) / 2, (to.y - from.y) / 2});
    const std::array<glm::vec2, 4> outer{glm::vec2(size.x, 0), size, glm::vec2(0, size.y), glm::vec2(0)};
    const std::array<glm::vec2, 4> inner{glm::vec2(to.x - radius, from.y + radius), to - radius,
                                         glm::vec2(from.x + radius, to.y - radius), from + radius};
    for (int corner = 0; corner < 4; ++corner) {
        const int outside = add(outer[corner]);
        for (int step = 0; step <= steps; ++step) {
            // Corner 0 is the upper right one and runs from -90 to 0 degrees, which is from the
            // hole's top to its right side, because y points down.
            const float angle = 1.5707963f * (static_cast<float>(corner) - 1 + static_cast<float>(step) / steps);
            const int point = add(inner[corner] + radius * glm::vec2(std::cos(angle), std::sin(angle)));
            if (step > 0) indices.insert(indices.end(), {outside, point - 1, point});
        }
    }
    // One outer point and the nine points of the arc.
    constexpr int perCorner = steps + 2;
    for (int corner = 0; corner < 4; ++corner) {
        const int here = corner * perCorner, next = (corner + 1) % 4 * perCorner;
        // Two triangles fill the side between this corner's last arc point and the next corner's
        // first one.
        indices.insert(indices.end(), {here, here + perCorner - 1, next + 1, here, next + 1, next});
    }
    Painter::Triangles(nullptr, vertices, indices);
}

} // namespace engine
