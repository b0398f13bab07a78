#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

/// On a button that explains something: a bubble with a text opens beside it, until the next tap.
class TooltipButton : public engine::Component {
public:
    LocText::Values formatValues;
    std::string localizationTag;

    void ShowTooltip();
    void Describe(engine::Fields& f) override;
};
