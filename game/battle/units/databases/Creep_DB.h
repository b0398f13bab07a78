#pragma once

#include "game/battle/units/databases/Database.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// The template of each kind of creep and boss.
class Creep_DB : public Database<Creep_DB, UnitCreep> {
public:
    static constexpr const char *path = "DB/CreepDB", *list = "creepList";

    static UnitCreep* MakeTemplate(engine::Fields& f) {
        UnitCreep* creep = MakeTemplateOf<UnitCreep>(f, "battle/Creep");
        creep->object->name = creep->unitName;
        creep->ShowIcon();
        return creep;
    }
};

} // namespace TDCore
