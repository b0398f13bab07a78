#pragma once

#include "game/battle/units/stats/Stats.h"

#include <vector>

namespace TDCore {

class Perk;

/// How a side's perks together change one kind of tower or one ability: they add first, and then multiply.
class PerkSum {
public:
    StatValues add{}, mul{};
    /// Ids of effects that replace the usual on-hit effects, and of those that are added. Empty if there are none.
    std::vector<int> overrideOnHit, appendOnHit;

    PerkSum();
    /// Adds a perk. Call this in the order in which the perks were bought.
    void Include(const Perk& perk);

    float Apply(Stat stat, float base) const { return (base + add.*stat) * (mul.*stat); }
    /// Combines the changes with those from a tower's effects.
    void AddTo(StatValues& modifiers, StatValues& multipliers) const;
    // These are for abilities.
    float OwnCostOf(float base) const { return (base + costAdd) * costMul; }
    float addedUses = 0;
    // These take and return one value for each resource.
    std::vector<float> CostOf(std::vector<float> base) const { return cost.Apply(std::move(base)); }
    std::vector<float> RscGainOf(std::vector<float> base) const { return rscGain.Apply(std::move(base)); }
    /// Takes and returns one duration for each phase of `SaiyanScript`.
    std::vector<float> SaiyanCooldownsOf(std::vector<float> base) const { return phases.Apply(std::move(base)); }

private:
    struct ListSum {
        std::vector<float> add, mul;
        void Include(const std::vector<float>& values, bool multiplies);
        std::vector<float> Apply(std::vector<float> base) const;
    };
    ListSum cost, rscGain, phases;
    float costAdd = 0, costMul = 1;
};

} // namespace TDCore
