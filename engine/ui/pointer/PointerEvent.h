#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/SceneObject.h"

#include <glm/vec2.hpp>

namespace engine {

/// What a pointer does to the UI. One event lives from the press to the release, and handlers may pass it on to each
/// other and change it on the way: a list hands a sideways drag to the pager above it.
struct PointerEvent {
    int pointer = 0;
    int button = 0;
    glm::vec2 position{0};      ///< On the screen, in pixels, y up.
    glm::vec2 delta{0};         ///< Movement since the last event, in pixels. Dragging counts this.
    glm::vec2 pressPosition{0}; ///< Where the press began.
    glm::vec2 wheel{0};

    Ref<SceneObject> target;  ///< What lies under the pointer now.
    Ref<SceneObject> pressed; ///< Took the press, and gets the release.
    Ref<SceneObject> dragged; ///< Gets the drag.
    bool isDragging = false;
    bool canClick = false; ///< Cleared, the release doesn't click.
    bool used = false;     ///< Set by who takes a drop, so that the end of the drag knows. A press clears it.
};

} // namespace engine
