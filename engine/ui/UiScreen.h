#pragma once

#include "engine/ui/Rect.h"

namespace engine {

class Canvas;
class SceneObject;

/// All canvases that are switched on: draws them and finds out what a touch hits. What it gathers from a canvas's tree
/// it keeps until the tree changes.
class UiScreen {
public:
    static void Add(Canvas& canvas);
    static void Remove(Canvas& canvas);

    /// The topmost object that takes a touch at this place. None when it goes through to the world.
    static SceneObject* ObjectAt(glm::vec2 screen);

private:
    static void Prepare(); ///< Sizes, layouts, and controls whose group changed its mind.
    static void Draw();
    static const bool hooked;
};

} // namespace engine
