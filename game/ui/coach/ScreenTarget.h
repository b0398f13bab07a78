#pragma once

#include "engine/ui/RectTransform.h"

#include <optional>

/// What the player's eye is led to: an element of the UI, which is followed while it moves, or a place of the screen or
/// of the world.
///
///     spotlight.Show(*battleButton);
///     spotlight.Show(ScreenTarget(*battleButton).Scaled({1.1f, 1.3f}));
///     hand.PointAt(ScreenTarget(camera.WorldToScreen(tower), {200, 200}));
class ScreenTarget {
public:
    ScreenTarget() = default;
    ScreenTarget(engine::SceneObject& element) : element(&engine::RectTransform::Of(element)) {}
    /// The place in pixels with y up, like `RectTransform::ScreenRect`; the size in units.
    explicit ScreenTarget(glm::vec2 screenPlace, glm::vec2 size = {}) : screenPlace(screenPlace), size(size) {}

    static ScreenTarget InWorld(const glm::vec3& place);

    ScreenTarget Scaled(glm::vec2 factors) const;
    /// In units, whatever the element's own size is.
    ScreenTarget Sized(glm::vec2 units) const;
    ScreenTarget Moved(glm::vec2 units) const;

    /// Where it is now, counted from the middle of that rectangle. None while the element is hidden or gone.
    std::optional<engine::Rect> In(const engine::RectTransform& space) const;

    /// Whether a touch that reaches that object is one of the target, or of the button that it lies on. A place holds
    /// whatever is there.
    bool Holds(const engine::SceneObject& touched) const;

private:
    engine::Ref<engine::RectTransform> element;
    std::optional<glm::vec2> screenPlace, size;
    std::optional<glm::vec3> worldPlace;
    glm::vec2 scale{1}, offset{0};
};
