/*
 * Builds a creep template from one record: the layout gives the object, and the record fills its
 * fields, its name and its extra scripts.
 */
#pragma once

#include "game/battle/units/databases/Database.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// The template of each kind of creep and boss.
class Creep_DB : public Database<Creep_DB, UnitCreep> {
public:
    static constexpr const char *path = "DB/CreepDB", *list = "creepList";

    static UnitCreep* MakeTemplate(engine::Fields& f) {
        std::string layout = "battle/Creep";
        f("layout", layout);
        // The layout must be known before this call, which copies it and throws if it has no
        // UnitCreep.
        UnitCreep* creep = MakeTemplateOf<UnitCreep>(f, layout);
        f("name", creep->object->name);
        AttachAllDescribed(*creep->object, f, "scripts", "script");
        creep->ShowIcon();
        return creep;
    }
};

} // namespace TDCore
