/*
 * Copies one theme colour, chosen by `elementType`, to the image and the sprite on the same
 * object. This is triggered from two sides, by `OnEnable` and by `ThemeController::InitTheme`, so
 * the colour arrives whether the object or the theme is ready first.
 */
#include "game/battle/looks/theme/VisualThemeObject.h"

#include "engine/ui/Image.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/looks/theme/ThemeController.h"

namespace TDCore {

static const engine::Registered<VisualThemeObject> registeredVisualThemeObject;

void VisualThemeObject::OnEnable() {
    if (setColourOnEnable) SetThemeColour();
}

void VisualThemeObject::SetThemeColour() {
    // Being too early is no error: `InitTheme` calls this again for the objects it finds.
    if (!ThemeController::Available() || !ThemeController::Instance()->CurrentTheme()) return;
    auto* image = GetComponent<engine::Image>();
    auto* sprite = GetComponent<engine::SpriteRenderer>();
    if (image == nullptr && sprite == nullptr)
        return engine::Log::Error("Visual Theme Object {} does not have an Image or Sprite to apply Colour to.",
                                  object->name);
    const engine::Color colour = ThemeController::Instance()->CurrentTheme()->GetElementColour(elementType);
    // The whole colour is replaced, including its alpha.
    if (image != nullptr) image->color = colour;
    if (sprite != nullptr) sprite->color = colour;
}

void VisualThemeObject::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("elementType", elementType)("setColourOnEnable", setColourOnEnable);
}

} // namespace TDCore
