#include "game/ui/elements/DisableThisObject.h"

static const engine::Registered<DisableThisObject> registeredDisableThisObject;

void DisableThisObject::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Disable", this, &DisableThisObject::Disable);
}
