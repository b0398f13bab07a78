#pragma once

#include "engine/scene/Component.h"
#include "game/battle/looks/theme/VisualTheme.h"

namespace TDCore {

/// Gives the image or sprite on its object one of the theme's colours.
class VisualThemeObject : public engine::Component {
public:
    VisualTheme::ColouredElement elementType = VisualTheme::ColouredElement::UIPanel;
    bool setColourOnEnable = true;

    void SetThemeColour();

    void OnEnable() override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
