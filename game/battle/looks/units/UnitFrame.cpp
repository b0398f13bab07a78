#include "game/battle/looks/units/UnitFrame.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UnitFrame> registered;

static float Luminance(const engine::Color& c) { return (2 * c.r + 3 * c.g + c.b) / 6; }

engine::Color UnitFrame::DisplayColour() const {
    const float wanted = std::min(Luminance(highlightColour), 0.4f);
    return (Luminance(baseColour) >= wanted ? baseColour : highlightColour).WithAlpha(1);
}

void UnitFrame::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("baseColour", baseColour)("highlightColour", highlightColour);
}

} // namespace TDCore
