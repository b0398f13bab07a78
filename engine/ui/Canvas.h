#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

/// The root of a screen's UI. It covers the window. Its unit is a pixel of a screen with the reference size, so that
/// layouts needn't know the real size. A canvas below another one only gives its part of the UI an order of its own,
/// for example to show it above everything else for a while. A disabled canvas hides everything below it, but the
/// objects there stay active.
class Canvas : public Component {
public:
    using Needs = RectTransform;

    glm::vec2 referenceSize{1080, 1920};
    /// 0 fits the reference width to the screen, 1 its height, and values between combine the two. If negative, the
    /// whole reference rectangle fits, and a screen with different proportions has space left over.
    float match = -1;
    int order = 0;        ///< Higher ones are drawn on top. Among equal ones, the one enabled last is on top.
    bool ownOrder = true; ///< If false, a canvas below another one is drawn in its place among its siblings.

    /// Returns the root canvas of an object, or nullptr if the object isn't part of the UI.
    static Canvas* Of(const SceneObject& object);

    bool IsRoot() const;
    /// Returns whether this canvas and all canvases above it are active.
    bool IsShown() const;
    /// Returns the number of screen pixels per canvas unit.
    float ScaleFactor() const;
    glm::vec2 Size() const { return RectTransform::Of(Owner()).Size(); }

    /// Adapts the canvas to the window's size. The frame loop calls this before it arranges layouts.
    void FitScreen();

    void Describe(Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
