#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/layout/LayoutController.h"

namespace engine {

/// Keeps the ratio of width to height.
class AspectFitter : public Component, public LayoutController {
public:
    enum class Mode {
        WidthFollows,  ///< The height is given.
        HeightFollows, ///< The width is given.
        FitInParent,   ///< As large as the parent can show whole.
        CoverParent    ///< As small as covers the parent: for backgrounds.
    };
    Mode mode = Mode::HeightFollows;
    float ratio = 1; ///< Width / height.

    void ArrangeSelf(int axis) override;
    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnFieldsChanged() override { OnEnable(); }
};

} // namespace engine
