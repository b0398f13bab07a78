/*
 * Adds up what one side's active creeps would cost in lives, counting a creep only if its distance
 * to the end is below 4.5: at exactly 4.5 it isn't counted yet.
 */
#include "game/battle/waves/LivesAtStake.h"

#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

int LivesAtStake(bool isPlayer) {
    constexpr float nearTheEnd = 4.5f;
    int lives = 0;
    for (Unit* unit : ActiveUnits::GetActiveUnitList())
        if (const UnitCreep* creep = unit->GetCreep(); creep != nullptr && creep->IsPlayer == isPlayer &&
                                                       creep->lifeLostOnDestination > 0 &&
                                                       creep->GetDistToEnd() < nearTheEnd)
            lives += creep->lifeLostOnDestination;
    return lives;
}

} // namespace TDCore
