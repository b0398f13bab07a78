#pragma once

#include "engine/values/Color.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

struct Placement;

/// Anything that is seen in the UI, or that only feels touches. Parents are drawn before their children, and siblings
/// in their order.
class Graphic : public Component, public LayoutSource {
public:
    using Needs = RectTransform;

    Color color;
    bool touchable = true; ///< Takes touches, so that they don't reach what lies behind.
    float touchMargin = 0; ///< Takes them this far outside its rectangle too: a small icon for a large finger.

    RectTransform& Rect() const { return RectTransform::Of(Owner()); }
    virtual bool TakesTouch(glm::vec2 screen) const;

    /// Draws it in its rectangle, whose upper left corner and axes the placement gives. `tint` is its colour with the
    /// opacity of the groups above it.
    virtual void Draw(const Placement& placement, glm::vec2 size, const Color& tint) = 0;
    LayoutSize WantedSize(int /*axis*/) const override { return {}; }

    void Describe(Fields& f) override;

protected:
    /// What it shows has another size now: whoever arranges it has to look again.
    void WantedSizeChanged();
};

} // namespace engine
