#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/layout/LayoutController.h"

namespace engine {

/// Keeps the ratio of an object's width to its height.
class AspectFitter : public Component, public LayoutController {
public:
    enum class Mode {
        WidthFollows,  ///< Calculates the width from the height.
        HeightFollows, ///< Calculates the height from the width.
        FitInParent,   ///< As large as fits into the parent.
        CoverParent    ///< As small as possible while covering the parent, for backgrounds.
    };
    Mode mode = Mode::HeightFollows;
    float ratio = 1; ///< Width / height.

    void ArrangeSelf(int axis) override;
    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnFieldsChanged() override { OnEnable(); }
};

} // namespace engine
