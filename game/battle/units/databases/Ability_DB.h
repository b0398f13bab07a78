#pragma once

#include "game/battle/perks/Ability.h"
#include "game/battle/units/databases/Database.h"

namespace TDCore {

/// The abilities: what traps do to whom they catch.
class Ability_DB : public Database<Ability_DB, Ability> {
public:
    static constexpr const char *path = "DB/AbilityDB", *list = "abilityList";
};

} // namespace TDCore
