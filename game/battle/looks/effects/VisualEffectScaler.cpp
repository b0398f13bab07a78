/*
 * Picks a scale for a sign from the unit's name or rank, and cancels the scale that the sign
 * inherits from its parent.
 */
#include "game/battle/looks/effects/VisualEffectScaler.h"

#include "game/battle/units/unit/Unit.h"

namespace TDCore {

static const engine::Registered<VisualEffectScaler> registeredVisualEffectScaler;

void VisualEffectScaler::ApplyScale(const Unit& unit) const {
    const auto named = scaleByName.find(unit.unitName);
    // An entry for the name wins even for a boss.
    const float wanted = named != scaleByName.end() ? named->second : unit.isBoss ? bossCreepScale : baseCreepScale;
    const float inherited = unit.IsCreep() && object->Parent() ? object->Parent()->transform.LocalScale().x : 1;
    // For example, a wanted scale of 1.5 below a parent scaled by 2 gives 0.75 here, which is 1.5
    // again in total.
    Transform().SetLocalScale(wanted / inherited);
}

void VisualEffectScaler::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("baseCreepScale", baseCreepScale)("bossCreepScale", bossCreepScale)("scaleByName", scaleByName);
}

} // namespace TDCore
