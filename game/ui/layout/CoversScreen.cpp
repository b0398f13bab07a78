/*
 * Compares the object's rectangle on the screen with that of its canvas and, if they differ, gives
 * it the size and centre of the canvas. Repeating this on every update keeps it in place while its
 * parents move.
 */
#include "game/ui/layout/CoversScreen.h"

#include "engine/ui/Canvas.h"

#include <glm/geometric.hpp>

static const engine::Registered<CoversScreen> registeredCoversScreen;

void CoversScreen::Apply(engine::SceneObject& object) {
    const engine::Canvas* canvas = engine::Canvas::Of(object);
    if (canvas == nullptr) return;
    engine::RectTransform& rect = engine::RectTransform::Of(object);
    const engine::Rect covered = rect.ScreenRect(), wanted = engine::RectTransform::Of(*canvas->object).ScreenRect();
    const float apart = glm::distance(covered.min, wanted.min) + glm::distance(covered.max, wanted.max);
    if (apart < 1) return; // only a rounding error
    // With both anchors at one point, the size delta is the full size, independent of the parent.
    rect.SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
    rect.SetSizeDelta(canvas->Size());
    rect.Transform().SetPosition(glm::vec3(wanted.Center(), 0));
}
