#pragma once

#include "game/battle/units/databases/Database.h"
#include "game/battle/units/traps/TrapObject.h"

namespace TDCore {

/// The template of each trap. A record's "trap" names its class.
class TrapObject_DB : public Database<TrapObject_DB, TrapObject> {
public:
    static constexpr const char *path = "DB/TrapObjects", *list = "trapObjects";
    static TrapObject* MakeTemplate(engine::Fields& f);
};

} // namespace TDCore
