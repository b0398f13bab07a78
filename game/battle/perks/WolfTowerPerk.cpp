/*
 * Registers WolfTowerPerk through a static object, and does nothing else.
 */
#include "game/battle/perks/WolfTowerPerk.h"

namespace TDCore {

static const engine::Registered<WolfTowerPerk> registered;

} // namespace TDCore
