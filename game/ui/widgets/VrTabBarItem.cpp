/*
 * Blends a tab between its plain and selected looks in proportion to one value: by default, 0.5
 * gives a half-transparent title and an icon raised by 13 and scaled to 1.1.
 */
#include "game/ui/widgets/VrTabBarItem.h"

#include "engine/ui/Label.h"

static const engine::Registered<VrTabBarItem> registeredVrTabBarItem;

void VrTabBarItem::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("title", title)("icon", icon)("iconLift", iconLift)("iconScale", iconScale);
}

void VrTabBarItem::ApplyEffect(float chosen) {
    title->color.a = chosen;
    icon->SetAnchoredPosition({0, iconLift * chosen});
    icon->Transform().SetLocalScale(1 + (iconScale - 1) * chosen);
}
