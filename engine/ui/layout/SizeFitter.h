#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/layout/LayoutController.h"

namespace engine {

/// Makes an object as large as its text, picture or group asks for. It grows away from the edge that it is anchored to,
/// or from its pivot when that isn't the middle. Layouts write `size="fit"`.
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
