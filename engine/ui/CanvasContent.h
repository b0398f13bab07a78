#pragma once

#include "engine/ui/Rect.h"

#include <memory>

namespace engine {

class Canvas;
class SceneObject;

/// Draws one canvas and finds the object at a point. It keeps a copy of the canvas's tree with direct access to the
/// components that matter here, and updates only the branches that have changed.
class CanvasContent {
public:
    explicit CanvasContent(Canvas& canvas);
    ~CanvasContent();

    Canvas* canvas;

    /// Updates controls whose group has changed `interactable`, and marks drawables so that cameras leave them out.
    void Prepare();
    /// These skip canvases below this one that have an order of their own, because those have their own content.
    void Draw();
    SceneObject* ObjectAt(glm::vec2 point); ///< `point` is in screen coordinates.

private:
    struct Node;
    struct Around;
    /// Updates the copy of the tree. Returns false if the canvas is hidden, or drawn by the one above it.
    bool Refresh();
    Around AroundRoot() const;

    std::unique_ptr<Node> root;
};

} // namespace engine
