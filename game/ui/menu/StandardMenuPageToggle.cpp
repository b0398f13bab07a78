/*
 * Adds the page fields to those that the toggle already describes.
 */
#include "game/ui/menu/StandardMenuPageToggle.h"

static const engine::Registered<StandardMenuPageToggle> registered;

void StandardMenuPageToggle::Describe(engine::Fields& f) {
    NbToggle::Describe(f);
    f("toPage", toPage)("page", page);
}
