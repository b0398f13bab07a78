/*
 * Holds the effects on one unit and reduces them to merged flags, one set of sums and one set of
 * factors. A new effect passes the immunity check and the stacking rules before it joins the list;
 * timers, cleansing and explicit removal take it out again. Each change of the list's membership
 * here ends in `UpdateActiveEffect`, which rebuilds the totals from nothing and then has the unit
 * update its cached stats. Changing only `durationRemain` leaves the totals alone until a
 * countdown removes the entry.
 */
#include "game/battle/units/effects/StatusEffects.h"

#include "engine/drawing/Audience.h"
#include "game/battle/looks/effects/EffectMark.h"
#include "game/battle/looks/effects/SlowStackControl.h"
#include "game/battle/looks/effects/VisualEffectScaler.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ObjectPoolManager.h"
#include "game/battle/units/databases/DamageTable.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

void StatusEffects::Total::Reset(bool isMultiplier) {
    stats = StatValues::Neutral(isMultiplier);
    rscGain.clear();
    RscManager::MatchRscList(rscGain, isMultiplier ? 1.0f : 0.0f);
}

void StatusEffects::Begin() {
    constexpr std::size_t usual = 12;
    allEffectList.reserve(usual);
    temporaryImmunities.reserve(usual);
    ClearAllEffect(); // also calculates the stats
}

// ---------------------------------------------------------------- adding and removing

void StatusEffects::ApplyEffect(const EffectPtr& effect, const Use& use) {
    if (!use.ignoresImmunity && IsImmune(effect->prefabID)) return;
    const float duration = use.duration.value_or(effect->duration);
    // The guest sees the board from the other side.
    static const glm::quat guestView = engine::Transform::FromAngles({180, 0, 180});
    // Comes after the immunity check but before the stacking rules, so a hit that only renews an
    // effect, or that finds the stack full, is still shown.
    effect->hitVisualEffect.Spawn(unit.GetTargetPoint(),
                                  GameController::IsPlayerHost() ? glm::quat(1, 0, 0, 0) : guestView);

    if (effect->stackable) {
        // The limit counts stacks from all givers together. With `maxStacks` 3 and three present,
        // a fourth is dropped and the running timers are not renewed.
        if (effect->maxStacks != -1 && CountEffect(effect->prefabID) >= effect->maxStacks) return;
    } else {
        const auto same = std::ranges::find_if(
            allEffectList, [&](const Active& active) { return Effect::FromSimilarSource(*active.effect, *effect); });
        if (same != allEffectList.end()) {
            // The new duration replaces the rest of the old one, even if it is shorter: 5 seconds
            // left become 2. The first record and its giver stay, so the totals need no update.
            same->durationRemain = duration;
            return;
        }
    }

    allEffectList.push_back({effect, duration, use.giver.value_or(effect->instanceID)});
    // Must come before the update, which spawns visuals only for entries that were skipped until
    // now. If the new effect is outranked, the update takes this visual back at once.
    SpawnVisualEffect(allEffectList.back());
    UpdateActiveEffect();

    // A window that is already running is not extended by a further stack that ignored the
    // immunity.
    const bool isNew = std::ranges::count(temporaryImmunities, effect->prefabID, &Immunity::effectPrefabID) == 0;
    if (effect->tempImmunity > 0 && isNew) temporaryImmunities.push_back({effect->prefabID, effect->tempImmunity});
}

void StatusEffects::CountDownEffects(float seconds) {
    RemoveEffects([seconds](Active& active) { return !((active.durationRemain -= seconds) > 0); });
}

void StatusEffects::RemoveEffect(int effectPrefabID) {
    RemoveEffects([=](const Active& active) { return active.effect->prefabID == effectPrefabID; });
}

void StatusEffects::RemoveEffectsOf(int giver) {
    RemoveEffects([=](const Active& active) { return active.giver == giver; });
}

void StatusEffects::CleanseEffects() {
    for (Active& active : allEffectList)
        if (IsImmune(active.effect->prefabID) ||
            std::ranges::find(effectImmunityList, active.effect->prefabID) != effectImmunityList.end())
            active.durationRemain = 0; // removed by the next countdown
}

void StatusEffects::CleanseStuns() {
    bool any = false;
    for (Active& active : allEffectList) {
        if (!active.effect->stun) continue;
        active.durationRemain = 0;
        any = true;
    }
    // A remaining time of 0 fails the countdown's `> 0` test, so the stuns and their flags are
    // gone when this returns, unlike in `CleanseEffects`.
    if (any) IterateEffect(engine::Time::Delta());
}

void StatusEffects::ClearAllEffect() {
    for (Active& active : allEffectList) ReturnVisual(active);
    allEffectList.clear();
    temporaryImmunities.clear();
    UpdateActiveEffect();
}

int StatusEffects::CountEffect(int effectPrefabID) const {
    return static_cast<int>(std::ranges::count_if(
        allEffectList, [&](const Active& active) { return active.effect->prefabID == effectPrefabID; }));
}

bool StatusEffects::HasEffectFromTower(int towerPrefabID) const {
    return std::ranges::any_of(allEffectList, [&](const Active& active) {
        return active.effect->FromTower() && active.effect->srcPrefabID == towerPrefabID;
    });
}

// ---------------------------------------------------------------- the sums

bool StatusEffects::IsOutranked(const Effect& effect) const {
    if (!effect.groupStacking) return false;
    // Only a strictly higher priority outranks. With priorities 1, 2 and 2 in one group, the first
    // is skipped and both others count.
    return std::ranges::any_of(allEffectList, [&](const Active& active) {
        const Effect& other = *active.effect;
        return other.groupStacking && other.groupPriority > effect.groupPriority &&
               other.effectGroup == effect.effectGroup;
    });
}

void StatusEffects::UpdateActiveEffect() {
    activeEffectMod.Reset(false);
    activeEffectMul.Reset(true);
    flags = {};
    float speedFloor = 1;
    for (Active& active : allEffectList) {
        const Effect& effect = *active.effect;
        if (IsOutranked(effect)) {
            ReturnVisual(active);
            active.isBeingSkipped = true;
            continue;
        }
        if (active.isBeingSkipped) {
            active.isBeingSkipped = false;
            SpawnVisualEffect(active);
        }
        flags.Add(effect);
        Add(effect, speedFloor);
    }
    unit.UpdateStatsCache();
}

// Shares the loss by the effects' own drain rates: with `hpRate` -6 and -2, a loss of 4 is
// credited as 3 and 1. Healing effects count as 0. Drains that don't come from towers take their
// share of `all`, but nobody is credited for it. The division is reached only if some drain is
// positive, so `all` can't be 0 there.
void StatusEffects::CreditDamageOverTime(float loss) const {
    const auto drain = [](const Active& active) {
        const Effect& effect = *active.effect;
        const bool counts = !active.isBeingSkipped && effect.effType == Effect::EffType::Modifier;
        return counts ? std::max(-effect.stats.hpRate, 0.0f) : 0;
    };
    float all = 0;
    for (const Active& active : allEffectList) all += drain(active);
    for (const Active& active : allEffectList)
        if (drain(active) > 0 && active.effect->FromTower())
            GameControl::AddUnitTowerDamage(Tower_DB::GetStaticId(active.effect->srcPrefabID),
                                            loss * drain(active) / all, active.effect->isOfPlayer);
}

void StatusEffects::Add(const Effect& effect, float& speedFloor) {
    const bool multiplies = effect.IsMultiplier();
    // `AdditiveMultiplier` adds to the factors instead of multiplying them, so the order of the
    // list matters. From 1, a `Multiplier` of 0.5 and then an added 0.25 give 0.75; the other way
    // round they give 0.625.
    const bool intoMultipliers = effect.effType != Effect::EffType::Modifier;
    Total& total = intoMultipliers ? activeEffectMul : activeEffectMod;
    const auto combine = [multiplies](float& sum, float value) { multiplies ? sum *= value : sum += value; };

    for (const Stat stat : statsSummedByEffects) {
        float value = effect.stats.*stat;
        // Only the flat rate is scaled, because `HPRate` multiplies it by the factor later and
        // armour would otherwise count twice.
        if (stat == &Stats::hpRate && !intoMultipliers) // armour also affects damage over time
            value *= DamageTable::GetModifier(unit.Level().armorType, effect.stats.damageType);
        combine(total.stats.*stat, value);
    }
    for (std::size_t i = 0; i < std::min(total.rscGain.size(), effect.stats.rscGain.size()); ++i)
        combine(total.rscGain[i], effect.stats.rscGain[i]);

    // Slowing effects can't reduce the speed factor below the lowest of their limits. Effects that are added to the
    // speed have no limit, because a limit would speed units up.
    if (effect.stats.speed == (multiplies ? 1.0f : 0.0f)) return;
    speedFloor = std::min(speedFloor, effect.stats.SpeedReduceCap());
    // Clamped after each effect, not once at the end. With a limit of 0.4, two factors of 0.5 give
    // 0.5 and then 0.4 instead of 0.25.
    if (intoMultipliers) total.stats.speed = std::max(total.stats.speed, speedFloor);
}

// ---------------------------------------------------------------- immunity

void StatusEffects::OpenImmunityWindow() {
    immunityDelayTimer = immunityDelay;
    // `IterateImmunity` starts this timer only when the delay is over: a delay of 2 and a duration
    // of 5 give immunity from about second 2 to second 7.
    immunityDurationTimer = immunityDuration > 0 ? immunityDuration : 999;
}

bool StatusEffects::IsImmune(int effectPrefabID) const {
    // Temporary immunities hold regardless of the delay and duration timers, which govern only
    // `effectImmunityList`.
    for (const Immunity& immunity : temporaryImmunities)
        if (immunity.effectPrefabID == effectPrefabID) return true;
    if (immunityDelayTimer > 0 || immunityDurationTimer <= 0) return false;
    return std::ranges::find(effectImmunityList, effectPrefabID) != effectImmunityList.end();
}

void StatusEffects::CountDownImmunities(float seconds) {
    // Runs backwards so that erasing an entry doesn't move those still to be visited.
    for (std::size_t i = temporaryImmunities.size(); i-- > 0;) {
        temporaryImmunities[i].remaining -= seconds;
        if (temporaryImmunities[i].remaining <= 0)
            temporaryImmunities.erase(temporaryImmunities.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // The outer test lets the cleansing run once, in the step in which the delay ends. With a
    // delay of 0 it doesn't run.
    if (immunityDelayTimer > 0) {
        immunityDelayTimer -= seconds;
        if (immunityDelayTimer <= 0) CleanseEffects();
    }
}

// ---------------------------------------------------------------- looks

void StatusEffects::SpawnVisualEffect(Active& active) {
    if (!engine::Audience::IsThere() || !active.effect->activeVisualEffect) return;
    engine::SceneObject* visual = ObjectPoolManager::Spawn(*active.effect->activeVisualEffect, unit.GetTargetPoint());
    visual->SetParent(unit.targetPoint ? unit.targetPoint.Get() : unit.renderObj ? unit.renderObj.Get() : unit.object);
    visual->transform.SetLocalPosition(glm::vec3(0));
    if (auto* mark = visual->GetComponent<SlowStackControl>()) mark->TakeFreePlace(*unit.object);
    if (const auto* mark = visual->GetComponent<EffectMark>()) mark->SetIcon(active.effect->icon);
    if (const auto* scaler = visual->GetComponent<VisualEffectScaler>()) scaler->ApplyScale(unit);
    visual->transform.SetLocalRotation({1, 0, 0, 0}); // its parent is already upright for this device's player
    active.visual = visual;
}

void StatusEffects::ReturnVisual(Active& active) {
    if (active.visual) ObjectPoolManager::Unspawn(active.visual.Get());
    // Forgetting the visual makes a second call harmless; the update calls this for a skipped
    // entry every time.
    active.visual = nullptr;
}

void StatusEffects::ShowVisuals(bool show) {
    for (Active& active : allEffectList)
        if (active.visual) active.visual->SetActive(show);
}

void StatusEffects::Describe(engine::Fields& f) {
    f("effectImmunityList", effectImmunityList);
    f("immunityDelay", immunityDelay)("immunityDuration", immunityDuration);
}

} // namespace TDCore
