/*
 * Raises and resizes the bar on creation if there is a gesture bar. The lift is relative, so a
 * second run would add up.
 */
#include "game/ui/layout/BottomBar.h"

#include "engine/ui/RectTransform.h"

static const engine::Registered<BottomBar> registeredBottomBar;

void BottomBar::OnCreate() {
    if (!deviceHasGestureBar) return;
    constexpr float height = 140, lift = 25;
    auto& rect = engine::RectTransform::Of(*object);
    rect.SetSize(1, height);
    rect.SetAnchoredPosition(rect.AnchoredPosition() + glm::vec2(0, lift));
}
