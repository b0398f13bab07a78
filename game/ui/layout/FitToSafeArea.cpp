/*
 * Insets a panel by the cutout, converted from pixels to canvas units, and centres it as a column
 * if the remaining width exceeds the limit.
 */
#include "game/ui/layout/FitToSafeArea.h"

#include "engine/ui/Canvas.h"

#include <cstdlib>
#include <glm/geometric.hpp>

static const engine::Registered<FitToSafeArea> registeredFitToSafeArea;

void FitToSafeArea::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("maxWidth", maxWidth);
}

engine::Margins FitToSafeArea::Cutout() {
    engine::Margins cutout;
    if (const char* pixels = std::getenv("KORVANE_CUTOUT")) cutout.FromText(pixels);
    return cutout;
}

void FitToSafeArea::ApplySafeArea() {
    const engine::Canvas* canvas = engine::Canvas::Of(*object);
    if (canvas == nullptr) return;
    const engine::Margins cutout = Cutout();
    const float unit = canvas->ScaleFactor();
    auto& rect = engine::RectTransform::Of(*object);
    const float width = canvas->Size().x - (cutout.left + cutout.right) / unit;
    // With a width of 1000 and a limit of 600, each side gets 200 more.
    const glm::vec2 aside(maxWidth > 0 ? std::max(0.0f, width - maxWidth) / 2 : 0, 0);
    // The upper offsets are negative because they lead inwards from the top right corner.
    const glm::vec2 min = glm::vec2(cutout.left, cutout.bottom) / unit + aside,
                    max = -glm::vec2(cutout.right, cutout.top) / unit - aside;
    // New offsets can trigger OnRectChanged, which calls this method again. Returning once they
    // fit ends that cycle.
    if (glm::distance(rect.OffsetMin(), min) + glm::distance(rect.OffsetMax(), max) < 0.01f) return;
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets(min, max);
}
