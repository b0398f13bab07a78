/*
 * Registers TopBar and exposes its two scene objects as named fields.
 */
#include "game/ui/controls/TopBar.h"

static const engine::Registered<TopBar> registeredTopBar;

void TopBar::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("ExperienceLevel", ExperienceLevel)("TrophyLevel", TrophyLevel);
}
