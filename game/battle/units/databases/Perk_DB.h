#pragma once

#include "game/battle/perks/Perk.h"
#include "game/battle/units/databases/Database.h"

namespace TDCore {

/// The perks of a match: what card levels and in-match upgrades change.
class Perk_DB : public Database<Perk_DB, Perk> {
public:
    static constexpr const char *path = "DB/PerkDB", *list = "perkList";
};

} // namespace TDCore
