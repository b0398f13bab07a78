/*
 * Turns a hit's damage into decimal text and shows it at the unit's target point.
 */
#include "game/battle/match/DamageNumberPool.h"

#include "game/battle/match/TDCore.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

void DamageNumberPool::Show(Unit& owner, int damage, bool isCritical, const engine::Color& colour) {
    TextOverlay(std::to_string(damage), owner.GetTargetPoint(), isCritical, colour);
}

} // namespace TDCore
