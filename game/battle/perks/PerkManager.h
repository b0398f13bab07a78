#pragma once

#include "game/battle/units/stats/Stats.h"

#include <vector>

namespace TDCore {

class Effect;

/// The perks that a side has bought in this match, and what they change. Until perks can be bought, nothing.
class PerkManager {
public:
    /// Grows with every purchase: what was worked out from the perks is then out of date.
    static unsigned Version() { return 0; }

    static void ModifyEffect(Effect&, bool /*isPlayer*/) {}

    // Effect ids that perks put in the place of, or beside, those that a kind of unit has on its hits. None: no perk
    // does.
    static const std::vector<int>* GetUnitOverrideOnHitEff(int /*prefabID*/, bool /*isPlayer*/) { return nullptr; }
    static const std::vector<int>* GetUnitAppendOnHitEff(int /*prefabID*/, bool /*isPlayer*/) { return nullptr; }

    // What perks add to an ability's stat, and what they multiply it by.
    static float GetModAbility(int /*prefabID*/, Stat, bool /*isPlayer*/) { return 0; }
    static float GetMulAbility(int /*prefabID*/, Stat, bool /*isPlayer*/) { return 1; }
};

} // namespace TDCore
