/*
 * Builds the template of a trap, whose component is added from the class named in the record
 * instead of being part of the layout.
 */
#include "game/battle/units/databases/TrapObject_DB.h"

namespace TDCore {

TrapObject* TrapObject_DB::MakeTemplate(engine::Fields& f) {
    std::string look = "battle/Trap";
    f("look", look);
    engine::SceneObject* object = CopyOfLayout(look);
    auto* trap = dynamic_cast<TrapObject*>(AttachDescribed(*object, f, "trap"));
    // This also catches a known component that isn't a TrapObject.
    if (trap == nullptr) throw std::runtime_error("Unknown trap class");
    object->name = trap->name;
    trap->visControl.TakeParts(*object);
    return trap;
}

} // namespace TDCore
