#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// For a button that explains something: opens a bubble with a text beside the button, until the next tap.
class TooltipButton : public engine::Component {
public:
    LocText::Values formatValues;
    std::string localizationTag;

    void ShowTooltip();
    void Describe(engine::Fields& f) override;
};
