#pragma once

#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutSize.h"
#include "engine/values/Color.h"

namespace engine {

struct Placement;

/// A part of the UI that is visible or takes touches. Parents are drawn before their children, siblings in order.
class Graphic : public Component, public LayoutSource {
public:
    using Needs = RectTransform;

    Color color;
    bool touchable = true; ///< If true, touches don't reach what is behind.
    float touchMargin = 0; ///< Extends the touchable area beyond the rectangle, so that small parts are easy to hit.

    RectTransform& Rect() const { return RectTransform::Of(Owner()); }
    virtual bool TakesTouch(glm::vec2 screen) const;

    /// Draws the graphic in its rectangle. `placement` has the rectangle's upper left corner and axes. `tint` is the
    /// graphic's colour, faded by its canvas groups.
    virtual void Draw(const Placement& placement, glm::vec2 size, const Color& tint) = 0;
    LayoutSize WantedSize(int /*axis*/) const override { return {}; }

    void Describe(Fields& f) override;

protected:
    /// Call this when the content's size has changed, so that layouts are arranged again.
    void WantedSizeChanged();
};

} // namespace engine
