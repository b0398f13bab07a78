/*
 * Estimates damage per second for towers as they are, or as they would be at another level or
 * count. EstimateSingleTowerDps builds a base from the stats, corrects it by kind of tower and
 * then applies targeting, critical hits, area and cooldown. EstimateBoardDps adds this up for one
 * side. The pair methods tell the bot which merges are possible and which have special effects,
 * and `t1` is the target while `t2` is dragged onto it.
 */
#include "game/opponents/heuristic/TowerHelpers.h"

#include "game/battle/board/merging/Merge.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/onhit/ChainDamage.h"
#include "game/opponents/heuristic/ObservationState.h"

namespace TDCore {
namespace {

using namespace TowerIDs;

constexpr float AoeFactor = 1.5f;

/// Returns whether to count a tower whose hits don't add up with those of others of its kind. On the board, only the
/// first of the highest ones counts.
bool LeadsItsKind(std::span<UnitTower* const> board, const UnitTower& tower) {
    const UnitTower* leader = nullptr;
    for (const UnitTower* other : board)
        if (KindOf(*other) == KindOf(tower) && (leader == nullptr || other->level > leader->level)) leader = other;
    // A tower that isn't on the board, such as a card of the deck, always counts, so that the bot
    // can value buying one.
    return leader == &tower || std::ranges::count(board, &tower) == 0;
}

/// Returns the factor by which a Nova's damage changes if the board has `newCount` Novas instead of `count`.
float NovaFactor(const UnitTower& nova, float cooldown, int count, int newCount) {
    const auto& ids = nova.Level().effectOnHitIDList;
    const auto light = ids.empty() ? nullptr : Effect_DB::GetPrefab(ids.front());
    // With an unchanged count, the tower's current figures are taken as they are.
    if (!light || newCount == count) return 1;
    // If the light changes a cooldown of 1 by -0.5, this is 2. With an area and stacking, reaching
    // a listed count then gives 2 × 1.5 × 2 = 6.
    const float faster = cooldown / std::max(cooldown + light->stats.cooldown, 0.1f);
    // Only the exact counts in the list match, not those in between. Leaving one, as the return
    // below handles, lowers the damage.
    if (std::ranges::count(requiredSolarTowerCount, newCount) > 0)
        return faster * (light->stats.aoeRange > 0 ? AoeFactor : 1) * (light->stackable ? 2 : 1);
    return std::ranges::count(requiredSolarTowerCount, count) > 0 ? (light->stackable ? 1.25f : 1) / faster / AoeFactor
                                                                  : 1;
}

} // namespace

float EstimateSingleTowerDps(const ObservationState& seen, const UnitTower& tower, Supposed supposed) {
    // `isRivals` flips the side, so counts come from the board that the tower belongs to.
    const bool side = seen.isPlayer != supposed.isRivals;
    const int count = seen.Count(KindOf(tower), side),
              newCount = supposed.towerCount >= 0 ? supposed.towerCount : count;
    // A negative level or count in `supposed` stands for the real one. The cap keeps the index
    // within `statsList`, as callers may ask for a level several steps up.
    const int level = std::min(supposed.level >= 0 ? supposed.level : tower.level, tower.HighestLevel());
    const Stats& stats = tower.statsList[level];
    // Replaces the multiplier of the current level with that of the supposed one. A cooldown of 1
    // second becomes 0.5 if the multiplier goes from 1 to 2.
    const float cooldown = tower.GetCooldown() * tower.Level().cooldownMultiplier / stats.cooldownMultiplier;

    // An instant kill counts as the average creep's hit points. With damage of 10 to 20, a kill
    // chance of 0.1 and 100 hit points, this gives 0.9 × 15 + 0.1 × 100 = 23.5.
    const float kill = tower.Get(&Stats::instantKillChance), scale = stats.damagePerLevel ? level : 1;
    float damage = (1 - kill) * (tower.GetDamageMin() + tower.GetDamageMax()) / 2 * scale +
                   (kill + tower.GetDamagePercent() * scale / 100) * seen.AverageCreepHp;
    if (const auto* chain = tower.GetComponent<ChainDamage>())
        damage *= 0.8f * (chain->scaleChainCountWithStars ? level - 1 + chain->chainCount
                                                          : chain->chainDamageMultiplier * chain->chainCount);

    switch (KindOf(tower)) {
    // These two kinds return a flat value at once, so the factors after the switch don't apply to
    // them.
    case Poison2: return LeadsItsKind(seen.Towers(side), tower) ? AoeFactor * 150 / cooldown : 0;
    case Snap35: return LeadsItsKind(seen.Towers(side), tower) ? 1000 : 0;
    case Freeze1: damage *= 0.8f; break;
    case Air3: damage *= 0.6f; break;
    case Swap13: damage *= 0.01f; break;
    case Nova23: damage *= NovaFactor(tower, cooldown, count, newCount); break;
    // Makes parity matter greatly: a damage of 30 counts as 90 with two towers and as 10 with
    // three.
    case Evens25: damage *= newCount % 2 == 0 ? 3 : 1 / 3.0f; break;
    case Volcano28: damage = damage * 2.5f + 500; break;
    case Tornado29: damage *= 1.15f; break;
    case Beam42: damage += 52; break;
    case Gravity43:
    case Hurricane45: damage *= 1.35f; break;
    case Missile47: damage *= 1.5f; break;
    case Molotov50:
        // With a Flame in the deck, refills are likely enough for a fixed factor. Otherwise, the
        // remaining share of ammo counts.
        damage *= seen.FindCard(Flame0) != nullptr
                      ? 0.8f
                      : std::min(static_cast<float>(tower.remainingAmmo) / std::max(stats.maxAmmo, 1), 1.0f);
        break;
    case Nuke54: damage *= 0.1f; break;
    case Amp66: damage *= 1.45f; break;
    default: break;
    }
    if (stats.useBonusTargetMode) damage *= std::pow(stats.bonusTargets, 2.5f);
    if (tower.targetMode == TargetMode::Random) damage *= 0.45f;
    const float crit = tower.Get(&Stats::critChance);
    // A critical chance of 0.2 with a multiplier of 3 gives 0.8 + 0.6 = 1.4.
    return damage * (1 - crit + crit * tower.Get(&Stats::critMultiplier)) * (tower.GetAOERange() > 0 ? AoeFactor : 1) /
           cooldown;
}

float EstimateBoardDps(const ObservationState& seen, bool side) {
    float sum = 0;
    for (const UnitTower* tower : seen.Towers(side))
        sum += EstimateSingleTowerDps(seen, *tower, {.isRivals = side != seen.isPlayer});
    return sum;
}

// ---------------------------------------------------------------- pairs

bool TowerPair::IsMergeable() const {
    using enum MergeEffect;
    // Duplicate and Smelt count only on the dragged tower, while the other effects work from
    // either side.
    const bool fits = KindOf(t1) == KindOf(t2) || Count(Wildcard) + Count(Supplement) + Count(Swap) > 0 ||
                      t2.mergeEffect == Duplicate || t2.mergeEffect == Smelt;
    // The test for identity matters because ListMerges also pairs each tower with itself.
    return &t1 != &t2 && t1.level == t2.level && fits && Merge::CanMergeTower(t2, t1);
}

bool TowerPair::MergeFireNuke() const {
    return Count(MergeEffect::Nuke) == 2 || (AnyTower(Nuke54) && AnyTower(Wildcard33));
}

bool TowerPair::ShouldClone() const {
    // Depends on the direction: a Clone that is the target doesn't clone.
    return KindOf(t2) == Clone15 && KindOf(t1) != Clone15 && KindOf(t1) != Wildcard33;
}

bool HeuristicReadyTowers::DeckIsReady(std::span<const UnitTower* const> deck) {
    // A case in EstimateSingleTowerDps doesn't make a card ready: Nova23 and Evens25 have one but
    // aren't listed. One unlisted card rules out the whole deck, while an empty deck passes.
    static constexpr std::array AvailableTowers{
        Yin7,      Poison2, Flame0,    Spark5,         Freeze1,      Air3,       Chance4,   Reaper16,
        Sprout17,  Storm19, Volcano28, Bonus11,        Tornado29,    Wildcard33, Present34, Snap35,
        Delayed38, Beam42,  Gravity43, Conductor44,    Hurricane45,  Missile47,  Misfire49, Molotov50,
        Nuke54,    Wolf55,  Ninja56,   RandomSprout62, BossSlayer69, Barbed53,   Amp66};
    return std::ranges::all_of(
        deck, [](const UnitTower* card) { return std::ranges::count(AvailableTowers, KindOf(*card)) > 0; });
}

} // namespace TDCore
