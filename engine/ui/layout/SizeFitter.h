#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/layout/LayoutController.h"

namespace engine {

/// Makes an object as large as its text, picture or group needs. The object grows away from the edge to which it is
/// anchored, or from its pivot if that isn't the centre. In layouts, write `size="fit"`.
class SizeFitter : public Component, public LayoutController {
public:
    bool fitWidth = false, fitHeight = false;
    bool Fits(int axis) const { return axis == 0 ? fitWidth : fitHeight; }

    void ArrangeSelf(int axis) override;
    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnFieldsChanged() override { OnEnable(); }
};

} // namespace engine
