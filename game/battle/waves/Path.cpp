#include "game/battle/waves/Path.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace TDCore {

static const engine::Registered<Path> registered;
static std::vector<Path*> paths;

Path* Path::OfSide(bool isPlayer) {
    const std::string_view wanted = isPlayer ? "Path_Player" : "Path_Opponent";
    const auto found = std::ranges::find_if(paths, [&](Path* path) { return path->object->name == wanted; });
    return found != paths.end() ? *found : nullptr;
}

void Path::OnEnable() {
    points.clear();
    for (const auto& waypoint : waypointTList)
        if (waypoint) points.push_back(waypoint->transform.Position());
    length = points.size() > 1 ? glm::distance(points[0], points[1]) + GetRemainingDistance(1) : 0;
    paths.push_back(this);
}

void Path::OnDisable() { std::erase(paths, this); }

template <class Measure> static float SumOfLegs(const std::vector<glm::vec3>& points, int startWP, Measure measure) {
    float sum = 0;
    for (int i = std::max(startWP, 1); i + 1 < std::ssize(points); ++i) sum += measure(points[i + 1] - points[i]);
    return sum;
}

float Path::GetRemainingDistance(int startWP) const {
    return SumOfLegs(points, startWP, [](const glm::vec3& leg) { return glm::length(leg); });
}
float Path::GetSqrRemainingDistance(int startWP) const {
    return SumOfLegs(points, startWP, [](const glm::vec3& leg) { return glm::dot(leg, leg); });
}

void Path::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("waypointTList", waypointTList);
}

} // namespace TDCore
