#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/SceneObject.h"

#include <glm/vec2.hpp>

namespace engine {

/// What a pointer does to the UI. The same event is used from the press to the release. Handlers may change it and pass
/// it on to each other: a list passes a sideways drag to the pager above it.
struct PointerEvent {
    int pointer = 0;
    int button = 0;
    glm::vec2 position{0};      ///< On the screen, in pixels, with y pointing up.
    glm::vec2 delta{0};         ///< Movement in pixels. When a drag begins, this is the movement since the press.
    glm::vec2 pressPosition{0}; ///< Where the press began.
    glm::vec2 wheel{0};

    Ref<SceneObject> target;  ///< The object under the pointer now.
    Ref<SceneObject> pressed; ///< The object that took the press, and gets the release.
    Ref<SceneObject> dragged; ///< The object that gets the drag.
    bool isDragging = false;
    bool canClick = false; ///< Set this to false to prevent a click on release.
    /// Handlers can set this to tell others that the event is used. A press clears it.
    bool used = false;
};

} // namespace engine
