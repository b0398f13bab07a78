#pragma once

#include "engine/ui/widgets/Control.h"

/// Adds to how buttons and toggles show their state: they shrink while they are pressed, and can tint everything on
/// them. In layouts, its fields are attributes of the control itself.
class ControlLooks {
public:
    bool isMultiImage = false;                               ///< Tints everything below the control, not only its face.
    engine::Ref<engine::SceneObject> customGraphicTransform; ///< Shrinks instead of the control.

    /// Call this before the control itself displays the new state.
    void Show(engine::Control& control, engine::Control::VisualState state, bool atOnce);
    void Describe(engine::Fields& f, const char* multiImageName);

private:
    void TintAll(engine::Control& control, engine::Control::VisualState state);

    std::vector<std::pair<engine::Ref<engine::Graphic>, engine::Color>> tinted; // with their original colours
    engine::Tween scaling;
};
