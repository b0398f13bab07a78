/*
 * Mirrors coordinates by the sign of the walker's position, so that one set of edges serves all
 * four quarters.
 */
#include "game/battle/looks/RoadLanes.h"

#include <algorithm>
#include <cmath>

namespace TDCore::RoadLanes {

bool IsAlongStrip(const glm::vec3& place) { return std::abs(place.z) < towersEdge.y; }

glm::vec3 KeepOnRoad(glm::vec3 middle, glm::vec2 size, const glm::vec3& walker) {
    const glm::vec3 out(std::copysign(1.0f, walker.x), 0, std::copysign(1.0f, walker.z));
    // Something 0.4 high stays within 1 - 0.2 = 0.8 of the middle line.
    if (IsAlongStrip(walker)) middle.z = out.z * std::min(out.z * middle.z, towersEdge.y - size.y / 2);
    else middle.x = out.x * std::max(out.x * middle.x, towersEdge.x + size.x / 2);
    return KeepInSight(middle, size, walker);
}

glm::vec3 KeepInSight(glm::vec3 middle, glm::vec2 size, const glm::vec3& walker) {
    // Anything wider than the screen gets 0 here and is centred.
    const float half = std::copysign(1.0f, walker.z), farthest = std::max(screenEdge - size.x / 2, 0.0f);
    middle.z = half * std::max(half * middle.z, stripEdge + size.y / 2);
    middle.x = std::clamp(middle.x, -farthest, farthest);
    return middle;
}

} // namespace TDCore::RoadLanes
