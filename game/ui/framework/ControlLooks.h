#pragma once

#include "engine/ui/widgets/Control.h"

/// How the game's buttons and toggles show their mood beyond their face. Its fields are written on the control itself.
class ControlLooks {
public:
    bool isMultiImage = false;                               ///< Everything below takes the tints, not only the face.
    engine::Ref<engine::SceneObject> customGraphicTransform; ///< Gives way under the finger in the control's place.

    /// Before the control shows the mood itself.
    void Show(engine::Control& control, engine::Control::VisualState state, bool atOnce);
    void Describe(engine::Fields& f, const char* multiImageName);

private:
    void TintAll(engine::Control& control, engine::Control::VisualState state);

    std::vector<std::pair<engine::Ref<engine::Graphic>, engine::Color>> tinted; // with their own colours
    engine::Tween scaling;
};
