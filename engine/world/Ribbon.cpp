#include "engine/world/Ribbon.h"

#include "engine/drawing/Painter.h"
#include "engine/drawing/Texture.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <vector>

namespace engine {
namespace {

/// A cut across the ribbon.
struct Cut {
    glm::vec2 middle, side; // `side` points from the middle to the edge
    float halfWidth;        // without the extra length at a joint
    Color color;
    float along; // pixels from the beginning
};

// Static, so that their memory is reused: many ribbons are drawn in every frame.
std::vector<Cut> cuts;
std::vector<Vertex> vertices;
std::vector<int> indices;

glm::vec2 Direction(glm::vec2 from, glm::vec2 to) {
    const glm::vec2 way = to - from;
    const float length = glm::length(way);
    return length > 1e-4f ? way / length : glm::vec2(0);
}

/// Calculates the cuts, which are slanted where the ribbon bends. `straight` adds perpendicular ones close to
/// joints, so that a picture is only distorted there.
void MakeCuts(std::span<const RibbonPoint> points, bool closed, bool straight) {
    cuts.clear();
    const std::size_t count = points.size() + (closed ? 1 : 0);
    const auto at = [&](std::size_t i) -> const RibbonPoint& { return points[i % points.size()]; };
    float along = 0;
    for (std::size_t i = 0; i < count; ++i) {
        const RibbonPoint& point = at(i);
        glm::vec2 before = i > 0 || closed ? Direction(at(i + points.size() - 1).place, point.place) : glm::vec2(0);
        glm::vec2 after = i + 1 < count || closed ? Direction(point.place, at(i + 1).place) : glm::vec2(0);
        if (before == glm::vec2(0)) before = after;
        if (after == glm::vec2(0)) after = before;
        // At a joint, the edge is further from the middle. This is limited, since a sharp joint could extend endlessly.
        const glm::vec2 between = glm::length(before + after) > 1e-3f ? glm::normalize(before + after) : after;
        const float reach = 1 / std::max(glm::dot(between, after), 0.5f);
        const float half = std::max(point.width, 0.0f) / 2;
        const float length = i > 0 ? glm::distance(at(i - 1).place, point.place) : 0;
        const float next = i + 1 < count ? glm::distance(point.place, at(i + 1).place) : 0;
        along += length;
        const auto addUpright = [&](glm::vec2 direction, float distance) {
            cuts.push_back(
                {point.place + direction * distance, {-direction.y, direction.x}, half, point.color, along + distance});
        };
        if (straight && length > half * 2) addUpright(before, -half);
        cuts.push_back({point.place, glm::vec2(-between.y, between.x) * reach, half, point.color, along});
        if (straight && next > half * 2) addUpright(after, half);
    }
}

void AddVertex(glm::vec2 position, const Color& color, glm::vec2 uv = {0, 0}) {
    Vertex vertex{.position = position, .uv = uv};
    vertex.SetColor(color);
    vertices.push_back(vertex);
}

/// Adds two triangles between adjacent corners of two rows.
void AddQuad(int first, int second) {
    indices.insert(indices.end(), {first, first + 1, second + 1, first, second + 1, second});
}

/// Draws plain colours. The outer two of each cut's four corners are transparent, so that edges are always smooth.
void DrawPlain(bool closed) {
    const auto add = [](const Cut& cut, glm::vec2 middle, float opacity) {
        const float inner = std::max(cut.halfWidth - 0.5f, 0.0f), outer = cut.halfWidth + 0.5f;
        // If the ribbon is thinner than a pixel, make it paler instead.
        const Color solid = cut.color.WithAlpha(cut.color.a * opacity * std::min(cut.halfWidth * 2, 1.0f));
        const Color clear = cut.color.WithAlpha(0);
        AddVertex(middle - cut.side * outer, clear);
        AddVertex(middle - cut.side * inner, solid);
        AddVertex(middle + cut.side * inner, solid);
        AddVertex(middle + cut.side * outer, clear);
        const int last = static_cast<int>(vertices.size()) - 4;
        if (last == 0) return;
        for (int column = 0; column < 3; ++column) AddQuad(last - 4 + column, last + column);
    };
    for (std::size_t i = 0; i < cuts.size(); ++i) {
        const Cut& cut = cuts[i];
        const glm::vec2 forward(cut.side.y, -cut.side.x);
        const bool isStart = i == 0 && !closed, isEnd = i + 1 == cuts.size() && !closed;
        if (isStart) add(cut, cut.middle - forward * 0.5f, 0);
        add(cut, cut.middle + forward * (isStart ? 0.5f : isEnd ? -0.5f : 0.0f), 1);
        if (isEnd) add(cut, cut.middle + forward * 0.5f, 0);
    }
    Painter::Triangles(nullptr, vertices, indices);
}

/// Draws a repeated picture. Textures don't repeat by themselves, so each repetition begins a new piece.
void DrawFilled(const Texture& texture, const RibbonPicture& filling) {
    // Stay half a texel away from the texture's ends, where it fades. Otherwise there would be a visible seam.
    const float edge = 0.5f / static_cast<float>(texture.Size().x);
    for (std::size_t i = 1; i < cuts.size(); ++i) {
        const Cut &from = cuts[i - 1], &to = cuts[i];
        const float start = from.along / filling.length - filling.scroll,
                    end = to.along / filling.length - filling.scroll;
        if (!(end > start)) continue;
        for (float at = start; at < end;) {
            const float repetition = std::floor(at + 1e-4f);
            const float next = std::min(repetition + 1, end);
            for (const float place : {at, next}) {
                const float t = (place - start) / (end - start);
                const glm::vec2 middle = glm::mix(from.middle, to.middle, t);
                const glm::vec2 side = glm::mix(from.side * from.halfWidth, to.side * to.halfWidth, t);
                const Color color = Lerp(from.color, to.color, t);
                const float u = glm::mix(edge, 1 - edge, std::clamp(place - repetition, 0.0f, 1.0f));
                AddVertex(middle - side, color, {u, 0});
                AddVertex(middle + side, color, {u, 1});
            }
            const int last = static_cast<int>(vertices.size()) - 4;
            AddQuad(last, last + 2);
            at = next;
        }
    }
    Painter::Triangles(&texture, vertices, indices);
}

} // namespace

void DrawRibbon(std::span<const RibbonPoint> points, bool closed, const RibbonPicture& filling) {
    if (points.size() < 2 || !Painter::IsActive()) return;
    MakeCuts(points, closed && points.size() > 2, filling.picture != nullptr);
    vertices.clear();
    indices.clear();
    if (filling.picture == nullptr) return DrawPlain(closed && points.size() > 2);
    const float widest =
        std::max_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.width < b.width; })->width;
    const Texture* texture = filling.picture->At({filling.length, widest});
    if (texture != nullptr && filling.length >= 1) DrawFilled(*texture, filling);
}

} // namespace engine
