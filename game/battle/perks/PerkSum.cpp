/*
 * Folds perks into running totals, mostly pairs of an addend and a factor that start out neutral.
 * `Include` takes one perk at a time. The apply methods and `AddTo` only read the totals, so
 * include the perks first.
 */
#include "game/battle/perks/PerkSum.h"

#include "game/battle/perks/Perk.h"

namespace TDCore {

// `Include` and `AddTo` skip a stat that isn't listed here, even if a perk's effect sets it.
static constexpr Stat statsChangedByPerks[] = {
    &Stats::buildDuration,
    &Stats::sellDuration,
    &Stats::customStat,
    &Stats::hp,
    &Stats::sh,
    &Stats::shRegen,
    &Stats::shStagger,
    &Stats::damageMin,
    &Stats::damageMax,
    &Stats::damagePercent,
    &Stats::switchDamageMin,
    &Stats::switchDamageMax,
    &Stats::switchDamagePercent,
    &Stats::attackRange,
    &Stats::aoeRange,
    &Stats::aoeDamageRatio,
    &Stats::cooldown,
    &Stats::hit,
    &Stats::dodge,
    &Stats::critChance,
    &Stats::critMultiplier,
    &Stats::timeInterval,
    &Stats::dmgReduc,
    &Stats::critReduc,
    &Stats::effectOnHitChance,
    &Stats::instantKillChance,
    &Stats::trapDuration,
    &Stats::delayedTransformTime,
};

PerkSum::PerkSum() {
    add.Reset(false);
    mul.Reset(true);
    for (const Stat stat : statsChangedByPerks) {
        add.*stat = 0;
        mul.*stat = 1;
    }
}

void PerkSum::Include(const Perk& perk) {
    const Stats& change = perk.effect.stats;
    const bool isForTowers = perk.type == Perk::PerkType::ModifyTower;
    for (const Stat stat : statsChangedByPerks) {
        const float value = change.*stat;
        const bool isPercent = stat == &Stats::damagePercent || stat == &Stats::switchDamagePercent;
        // For towers, a negative addend to `damageMax` counts as 0. Additive factors make the
        // order matter: +0.5 and then *2 gives (1 + 0.5) * 2 = 3, but the reverse gives 1 * 2 +
        // 0.5 = 2.5.
        if (!perk.IsMultiplier()) add.*stat += isForTowers && stat == &Stats::damageMax ? std::max(value, 0.0f) : value;
        else if (isForTowers && isPercent && perk.IsAdditiveMultiplier()) mul.*stat += value;
        else mul.*stat *= value;
    }
    if (perk.IsMultiplier()) {
        costMul *= perk.costMul;
    } else {
        // Here the perk's `costMul` is an amount to add, not a factor.
        costAdd += perk.costMul;
        addedUses += perk.gain;
    }
    cost.Include(change.cost, perk.IsMultiplier());
    rscGain.Include(change.rscGain, perk.IsMultiplier());
    phases.Include(change.saiyanPhaseCooldowns, perk.IsMultiplier());

    const std::vector<int>& onHit = change.effectOnHitIDList;
    // Appended ids pile up, duplicates included, while an override replaces the earlier one. An
    // overriding perk with an empty list changes neither.
    if (!change.overrideExistingEffect) appendOnHit.insert(appendOnHit.end(), onHit.begin(), onHit.end());
    else if (!onHit.empty()) overrideOnHit = onHit;
}

void PerkSum::AddTo(StatValues& modifiers, StatValues& multipliers) const {
    for (const Stat stat : statsChangedByPerks) {
        modifiers.*stat += add.*stat;
        multipliers.*stat *= mul.*stat;
    }
}

void PerkSum::ListSum::Include(const std::vector<float>& values, bool multiplies) {
    add.resize(std::max(add.size(), values.size()), 0);
    mul.resize(add.size(), 1);
    for (std::size_t i = 0; i < values.size(); ++i) {
        if (multiplies) mul[i] *= values[i];
        else add[i] += values[i];
    }
}

std::vector<float> PerkSum::ListSum::Apply(std::vector<float> base) const {
    // Entries beyond the perks' lists stay as they are, and the result keeps the length of `base`.
    for (std::size_t i = 0; i < std::min(base.size(), add.size()); ++i) base[i] = (base[i] + add[i]) * mul[i];
    return base;
}

} // namespace TDCore
