#include "engine/world/TrailRenderer.h"

#include "engine/drawing/Audience.h"
#include "engine/world/Ribbon.h"

#include <glm/geometric.hpp>

namespace engine {

static const Registered<TrailRenderer> registeredTrailRenderer;

void TrailRenderer::Describe(Fields& f) {
    Drawable::Describe(f);
    f("duration", duration)("width", width)("widthAlong", widthAlong)("colorAlong", colorAlong);
    f("leastDistance", leastDistance)("emitting", emitting);
}

void TrailRenderer::OnDisable() {
    Drawable::OnDisable();
    Clear();
}

void TrailRenderer::OnLateUpdate() {
    if (!Audience::IsThere()) return;
    for (Place& place : places) place.age += Time::Delta();
    const auto young = std::find_if(places.begin(), places.end(), [this](const Place& p) { return p.age < duration; });
    places.erase(places.begin(), young);
    if (!emitting) return;
    const glm::vec3 now = Transform().Position();
    if (places.empty() || glm::distance(places.back().position, now) >= leastDistance) places.push_back({now, 0});
}

void TrailRenderer::Draw(const View& view) {
    if (places.empty()) return;
    static std::vector<RibbonPoint> ribbon; // static, so that its memory is reused
    ribbon.clear();
    const auto add = [&](const glm::vec3& position, float age) {
        const float along = age / duration;
        ribbon.push_back({view.ToPixels(position), width * widthAlong.At(along) * view.scale, colorAlong.At(along)});
    };
    for (const Place& place : places) add(place.position, place.age);
    if (emitting) add(Transform().Position(), 0);
    DrawRibbon(ribbon);
}

} // namespace engine
