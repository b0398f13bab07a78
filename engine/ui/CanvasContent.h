#pragma once

#include "engine/ui/Rect.h"

#include <memory>

namespace engine {

class Canvas;
class SceneObject;

/// What one canvas shows and feels. It keeps a likeness of the canvas's tree, with the components that matter here at
/// hand, and mends only the branches that have changed.
class CanvasContent {
public:
    explicit CanvasContent(Canvas& canvas);
    ~CanvasContent();

    Canvas* canvas;

    /// Tells controls what their groups have decided, and things of the world that cameras shall leave them out.
    void Prepare();
    /// Canvases below this one with an order of their own draw and feel their part themselves.
    void Draw();
    SceneObject* ObjectAt(glm::vec2 point); ///< On the screen.

private:
    struct Node;
    struct Around;
    /// Mends the likeness. False when nothing of it is shown.
    bool Refresh();
    Around AroundRoot() const;

    std::unique_ptr<Node> root;
};

} // namespace engine
