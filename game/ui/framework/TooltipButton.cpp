#include "game/ui/framework/TooltipButton.h"

#include "engine/scene/Layout.h"
#include "engine/ui/Canvas.h"
#include "game/ui/framework/TooltipPrefab.h"

static const engine::Registered<TooltipButton> registered;

void TooltipButton::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("localizationTag", localizationTag)("formatValues", formatValues)
        .Method("ShowTooltip", this, &TooltipButton::ShowTooltip);
}

void TooltipButton::ShowTooltip() {
    engine::SceneObject* bubble =
        engine::Instantiate(engine::Layout::Template("popups/Tooltip"), engine::Canvas::Of(*object)->object);
    bubble->GetComponent<TooltipPrefab>()->SetTooltip({localizationTag, formatValues},
                                                      engine::RectTransform::Of(*object));
}
