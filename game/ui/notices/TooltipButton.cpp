#include "game/ui/notices/TooltipButton.h"

#include "game/core/texts/LocText.h"
#include "game/ui/notices/TooltipPrefab.h"

static const engine::Registered<TooltipButton> registeredTooltipButton;

void TooltipButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("localizationTag", localizationTag)("formatValues", formatValues)
        .Method("ShowTooltip", this, &TooltipButton::ShowTooltip);
}

void TooltipButton::ShowTooltip() { TooltipPrefab::Show({localizationTag, formatValues}, *object); }
