/*
 * Sets up an atom as its tower's trap, with the abilities of a level that must exist in
 * `statsList`.
 */
#include "game/battle/units/traps/AtomicTrap.h"

#include "game/battle/units/unit/Unit.h"

namespace TDCore {

static const engine::Registered<AtomicTrap> registeredAtomicTrap;

void AtomicTrap::InitAtomicTrap(Unit& tower, int level) {
    InitTrap(tower, tower.statsList.at(static_cast<std::size_t>(level)).switchAbilityIDList, true, nullptr);
}

} // namespace TDCore
