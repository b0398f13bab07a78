#include "game/ui/layout/FitToSafeArea.h"

#include "engine/ui/Canvas.h"

#include <cstdlib>

static const engine::Registered<FitToSafeArea> registeredFitToSafeArea;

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
    const glm::vec2 min = glm::vec2(cutout.left, cutout.bottom) / unit,
                    max = -glm::vec2(cutout.right, cutout.top) / unit;
    if (rect.OffsetMin() == min && rect.OffsetMax() == max) return;
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets(min, max);
}
