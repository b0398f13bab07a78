#include "game/battle/perks/Perk.h"

namespace TDCore {

void Perk::Describe(engine::Fields& f) {
    TDItem::Describe(f);
    f("type", type)("effType", effType)("applyToAll", applyToAll);
    f("towerPIDList", towerPIDList)("abilityPIDList", abilityPIDList)("effectPIDList", effectPIDList);
    f("effect", effect);
}

} // namespace TDCore
