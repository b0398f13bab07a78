/*
 * Computes the points of a ring or an arc around the unit passed to `Show`. They are computed
 * again in each update only while that unit is a preview, and the line hides itself once the unit
 * is gone.
 */
#include "game/battle/looks/effects/RangeIndicator.h"

#include "game/battle/units/unit/Unit.h"

namespace TDCore {

static const engine::Registered<RangeIndicator> registeredRangeIndicator;

void RangeIndicator::Show(Unit& unit) {
    activeUnit = &unit;
    CreatePoints();
    object->SetActive(true);
}

void RangeIndicator::OnUpdate() {
    if (!activeUnit) Hide();
    else if (activeUnit->IsPreview()) CreatePoints(); // a preview moves with the finger
}

void RangeIndicator::CreatePoints() {
    const Unit& unit = *activeUnit;
    const bool isArc = unit.UseDirectionalTargeting();
    const float fov = isArc ? unit.targetingFov : 360;
    const float first = isArc ? unit.Transform().Angles().y + unit.targetingDir - fov / 2 : 0;
    // With at most 50 segments per circle, an arc of 90 degrees gets 12.5, rounded up to 13.
    const int segments = std::max(static_cast<int>(std::ceil(fov * static_cast<float>(maxSegmentCount) / 360)), 1);
    width = radius / 4;
    points.clear();
    for (int k = 0; k <= segments; ++k) {
        const float angle = glm::radians(first + fov * static_cast<float>(k) / static_cast<float>(segments));
        // Moves the line inwards by half its width, so that its outer edge lies at `radius`.
        points.push_back(unit.GetPos() + glm::vec3(std::sin(angle), 0, std::cos(angle)) * (radius - width / 2));
    }
}

void RangeIndicator::Describe(engine::Fields& f) {
    LineRenderer::Describe(f);
    f("maxSegmentCount", maxSegmentCount);
}

} // namespace TDCore
