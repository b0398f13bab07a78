#pragma once

#include "game/battle/units/stats/Stats.h"

#include <vector>

namespace TDCore {

class Perk;

/// What a side's perks together do to one kind of tower, or to one ability: they add first, and then multiply.
class PerkSum {
public:
    StatValues add{}, mul{};
    /// Ids of effects in the place of those that it has on its hits, and beside them. Empty: no perk does that.
    std::vector<int> overrideOnHit, appendOnHit;

    PerkSum();
    /// Perks count in the order in which they were bought.
    void Include(const Perk& perk);

    float Apply(Stat stat, float base) const { return (base + add.*stat) * (mul.*stat); }
    /// Joins them with what effects add to a tower and multiply it by.
    void AddTo(StatValues& modifiers, StatValues& multipliers) const;
    // Of an ability.
    float OwnCostOf(float base) const { return (base + costAdd) * costMul; }
    float addedUses = 0;
    // For each resource.
    std::vector<float> CostOf(std::vector<float> base) const { return cost.Apply(std::move(base)); }
    std::vector<float> RscGainOf(std::vector<float> base) const { return rscGain.Apply(std::move(base)); }
    /// For each phase of a tower that transforms.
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
