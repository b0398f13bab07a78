#pragma once

#include "engine/ui/RectTransform.h"

#include <optional>

/// Something that the player should look at: an element of the UI, which is followed while it moves, or a place on the
/// screen or in the world.
///
///     spotlight.Show(*battleButton);
///     spotlight.Show(ScreenTarget(*battleButton).Scaled({1.1f, 1.3f}));
///     hand.PointAt(ScreenTarget(camera.WorldToScreen(tower), {200, 200}));
class ScreenTarget {
public:
    ScreenTarget() = default;
    ScreenTarget(engine::SceneObject& element) : element(&engine::RectTransform::Of(element)) {}
    /// Takes the place in pixels with y pointing up, like `RectTransform::ScreenRect`, and the size in units.
    explicit ScreenTarget(glm::vec2 screenPlace, glm::vec2 size = {}) : screenPlace(screenPlace), size(size) {}

    static ScreenTarget InWorld(const glm::vec3& place);

    ScreenTarget Scaled(glm::vec2 factors) const;
    /// Returns a copy with this size instead of the element's own.
    ScreenTarget Sized(glm::vec2 units) const;
    ScreenTarget Moved(glm::vec2 units) const;

    /// Returns the target's current rectangle, relative to the middle of `space`, or nothing while the element is
    /// hidden or destroyed.
    std::optional<engine::Rect> In(const engine::RectTransform& space) const;

    /// Returns whether `touched` belongs to the target element, or to the button that the element lies on. If the
    /// target is a place, this is always true.
    bool Holds(const engine::SceneObject& touched) const;

private:
    engine::Ref<engine::RectTransform> element;
    std::optional<glm::vec2> screenPlace, size;
    std::optional<glm::vec3> worldPlace;
    glm::vec2 scale{1}, offset{0};
};
