/*
 * Ties a tab to its page by exposing both to layouts as fields.
 */
#include "game/ui/shell/StandardMenuPageToggle.h"

static const engine::Registered<StandardMenuPageToggle> registeredStandardMenuPageToggle;

void StandardMenuPageToggle::Describe(engine::Fields& f) {
    NbToggle::Describe(f);
    f("toPage", toPage)("page", page);
}
