#include "game/battle/units/databases/TrapObject_DB.h"

namespace TDCore {

TrapObject* TrapObject_DB::MakeTemplate(engine::Fields& f) {
    engine::SceneObject* object = engine::ObjectMaker::New("Trap", TemplateScene(), nullptr);
    auto* trap = dynamic_cast<TrapObject*>(AttachDescribed(*object, f, "trap"));
    if (trap == nullptr) throw std::runtime_error("a trap of no known class");
    object->name = trap->name;
    return trap;
}

} // namespace TDCore
