#pragma once

#include "engine/ui/Rect.h"

namespace engine {

class Canvas;
class SceneObject;

/// Draws all enabled canvases, and finds the object that a touch hits. Data collected from a canvas's tree is kept
/// until the tree changes.
class UiScreen {
public:
    static void Add(Canvas& canvas);
    static void Remove(Canvas& canvas);

    /// Returns the topmost object that takes a touch at this point, or nullptr if the touch goes through to the world.
    static SceneObject* ObjectAt(glm::vec2 screen);

private:
    /// Updates sizes, layouts, and controls whose group has changed `interactable`.
    static void Prepare();
    static void Draw();
    static const bool hooked;
};

} // namespace engine
