#include "game/ui/coach/ScreenTarget.h"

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

std::optional<engine::Rect> ScreenTarget::In(const engine::RectTransform& space) const {
    if (!screenPlace && !(element && element->object->IsActive())) return {};
    const engine::Rect pixels = screenPlace ? engine::Rect{*screenPlace, *screenPlace} : element->ScreenRect();
    const engine::Rect local{space.ScreenToLocal(pixels.min), space.ScreenToLocal(pixels.max)};
    const glm::vec2 middle = local.Center() - space.LocalRect().Center() + offset;
    const glm::vec2 half = size.value_or(local.Size()) * scale / 2.0f;
    return engine::Rect{middle - half, middle + half};
}
