/*
 * Registers WolfTowerPerk through a static object, and does nothing else.
 */
#include "game/battle/perks/skills/markers/WolfTowerPerk.h"

namespace TDCore {

static const engine::Registered<WolfTowerPerk> registeredWolfTowerPerk;

} // namespace TDCore
