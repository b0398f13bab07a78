#pragma once

#include "engine/ui/RectTransform.h"

namespace engine {

/// The root of a screen's UI. It covers the window, and its units are pixels of a screen of the reference size: what
/// fits there fits everywhere. A canvas below another one only gives its part an order of its own, for what must stand
/// above everything for a while. A canvas that is switched off hides all below it, and the objects there stay active.
class Canvas : public Component {
public:
    using Needs = RectTransform;

    glm::vec2 referenceSize{1080, 1920};
    /// 0 keeps the reference width, 1 its height, values between weigh the two. Below 0 the whole reference stays on
    /// the screen, and a screen of another shape has room left.
    float match = -1;
    int order = 0;        ///< Higher ones lie above. Of equal ones, the one that was switched on last does.
    bool ownOrder = true; ///< Off, a canvas below another one is drawn in its place among its siblings.

    /// The canvas that an object belongs to: the topmost above it. None outside the UI.
    static Canvas* Of(const SceneObject& object);

    bool IsRoot() const;
    /// Neither it nor one above it is switched off.
    bool IsShown() const;
    /// Pixels of the screen for one unit.
    float ScaleFactor() const;
    glm::vec2 Size() const { return RectTransform::Of(Owner()).Size(); }

    /// Follows the size of the window. The frame loop does it before it arranges layouts.
    void FitScreen();

    void Describe(Fields& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
