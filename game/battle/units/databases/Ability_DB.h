#pragma once

#include "game/battle/perks/Ability.h"
#include "game/battle/units/databases/Database.h"

namespace TDCore {

/// The abilities, such as what a trap does to the creeps that it catches.
class Ability_DB : public Database<Ability_DB, Ability> {
public:
    static constexpr const char *path = "DB/AbilityDB", *list = "abilityList";
};

} // namespace TDCore
