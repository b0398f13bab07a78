/*
 * Locates a target in the units of a given parent at the moment of asking, so a moving element
 * needs no updates here. The modifiers return changed copies and can be chained.
 */
#include "game/ui/coach/ScreenTarget.h"

#include "engine/ui/widgets/Control.h"
#include "engine/world/Camera.h"

ScreenTarget ScreenTarget::InWorld(const glm::vec3& place) {
    ScreenTarget target;
    target.worldPlace = place;
    return target;
}

ScreenTarget ScreenTarget::Scaled(glm::vec2 factors) const {
    ScreenTarget scaled = *this;
    scaled.scale *= factors;
    return scaled;
}

ScreenTarget ScreenTarget::Sized(glm::vec2 units) const {
    ScreenTarget sized = *this;
    sized.size = units;
    return sized;
}

ScreenTarget ScreenTarget::Moved(glm::vec2 units) const {
    ScreenTarget moved = *this;
    moved.offset += units;
    return moved;
}

bool ScreenTarget::Holds(const engine::SceneObject& touched) const {
    if (screenPlace || worldPlace) return true;
    if (!element) return false;
    const auto* button = element->object->GetComponentInParent<engine::Control>();
    return touched.IsBelow(button != nullptr ? *button->object : *element->object);
}

std::optional<engine::Rect> ScreenTarget::In(const engine::RectTransform& space) const {
    const engine::Camera* camera = engine::Camera::Main();
    // A place in the world needs a main camera; without one, `InWorld` targets yield nothing.
    const auto place = worldPlace && camera ? glm::vec2(camera->WorldToScreen(*worldPlace)) : screenPlace;
    if (!place && !(element && element->object->IsActive())) return {};
    const engine::Rect pixels = place ? engine::Rect{*place, *place} : element->ScreenRect();
    const engine::Rect local{space.ScreenToLocal(pixels.min), space.ScreenToLocal(pixels.max)};
    // Local coordinates start at the pivot of `space`, so its centre is subtracted to measure from
    // the middle.
    const glm::vec2 middle = local.Center() - space.LocalRect().Center() + offset;
    // The scale also applies to a size that was set: 200 units scaled by 1.1 give a half of 110. A
    // place without a size has no extent.
    const glm::vec2 half = size.value_or(local.Size()) * scale / 2.0f;
    return engine::Rect{middle - half, middle + half};
}
