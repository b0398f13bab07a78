/*
 * Turns the points into a ribbon in pixels and passes it to `DrawRibbon`, which draws it in plain
 * colours or filled with the repeated picture. Positions, widths and the picture's length are all
 * converted with the same view.
 */
#include "engine/world/LineRenderer.h"

#include "engine/world/Ribbon.h"

#include <cmath>

namespace engine {

static const Registered<LineRenderer> registeredLineRenderer;

void LineRenderer::Describe(Fields& f) {
    Drawable::Describe(f);
    f("points", points)("inWorldSpace", inWorldSpace)("closed", closed)("width", width)("widthAlong", widthAlong);
    f("colorAlong", colorAlong)("picture", picture)("repeatLength", repeatLength)("scrollSpeed", scrollSpeed);
}

void LineRenderer::Draw(const View& view) {
    // This also keeps `last` at 1 or more, so the division below is valid.
    if (points.size() < 2) return;
    static std::vector<RibbonPoint> ribbon; // static, so that its memory is reused
    ribbon.clear();
    const glm::mat4& matrix = Transform().Matrix();
    const float last = static_cast<float>(points.size() - 1);
    for (std::size_t i = 0; i < points.size(); ++i) {
        // Counts points, not distance: the third of five points is at 0.5, however far apart they
        // are.
        const float along = i / last;
        const glm::vec3 place = inWorldSpace ? points[i] : glm::vec3(matrix * glm::vec4(points[i], 1));
        const float share = widthAlong.Keys().empty() ? 1 : widthAlong.At(along);
        ribbon.push_back({view.ToPixels(place), width * share * view.scale, colorAlong.At(along)});
    }
    RibbonPicture filling;
    if (!picture.IsEmpty()) {
        filling.picture = &picture;
        const glm::vec2 size = picture.Size();
        // A width of 0.1 and a picture of 64 x 16 give repetitions of 0.4 units, which is 40
        // pixels at a scale of 100.
        filling.length = (repeatLength > 0 ? repeatLength : width * size.x / std::max(size.y, 1.0f)) * view.scale;
        // Scroll by whole pixels, so that the line isn't redrawn when nothing has moved.
        const double pixels = std::floor(std::fmod(Time::Now() * scrollSpeed, 1.0) * filling.length);
        // Converts back to a share of a repetition: with a length of 40 pixels, 0.26 becomes 10
        // whole pixels and then 0.25.
        filling.scroll = static_cast<float>(pixels / filling.length);
    }
    DrawRibbon(ribbon, closed, filling);
}

} // namespace engine
