#include "game/battle/units/databases/ShootObject_DB.h"

namespace TDCore {

ShootObject* ShootObject_DB::MakeTemplate(engine::Fields& f) {
    ShootObject* shot = MakeTemplateOf<ShootObject>(f);
    shot->object->name = shot->name;
    return shot;
}

} // namespace TDCore
