/*
 * Fills the scene's tooltip with a text and a price, then places it above a button. The panel is
 * filled and activated first and measured after that, and it stays up until `Hide`.
 */
#include "game/battle/screens/kit/UITooltip.h"

#include "game/battle/screens/kit/UI.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<UITooltip> registeredUITooltip;

void UITooltip::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("panel", panel)("labelName", labelName)("labelDesp", labelDesp)("costs", costs);
}

void UITooltip::Show(const Content& content, engine::SceneObject& button) {
    if (!Available()) return;
    const UITooltip& tooltip = *Instance();
    tooltip.labelName->SetText(content.name);
    tooltip.labelDesp->SetText(content.description);
    tooltip.labelDesp->object->SetActive(!content.description.empty());
    if (content.isOwnResource) tooltip.costs->ShowOwn(content.cost.at(0));
    else tooltip.costs->Show(content.cost);
    tooltip.panel->SetActive(true);

    // Keep the tooltip on the screen.
    const engine::RectTransform& room = engine::RectTransform::Of(*tooltip.object);
    auto& rect = engine::RectTransform::Of(*tooltip.panel);
    const glm::vec3 above =
        (UI::GetCorner(button, UI::Corner::TopLeft) + UI::GetCorner(button, UI::Corner::TopRight)) / 2.0f;
    const glm::vec2 place = room.ScreenToLocal(above);
    // Half of the width that the panel leaves free. In a room of 1000, a panel of 300 may move
    // from -350 to 350. A panel wider than the room gives 0, which centres it and keeps the bounds
    // of the clamp in order.
    const float farthest = std::max(0.0f, (room.Width() - rect.Width()) / 2);
    rect.SetAnchoredPosition({std::clamp(place.x, -farthest, farthest), place.y});
}

void UITooltip::Hide() {
    if (Available()) Instance()->panel->SetActive(false);
}

} // namespace TDCore
