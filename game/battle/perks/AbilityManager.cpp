/*
 * Holds the match's own copies of the abilities, activates them, and keeps the resource that pays
 * for them. An activation counts the use, charges the source, and then strikes at once or through
 * a routine that waits. Changes to the resource go through `SetRsc`, so that subscribers hear of
 * each new amount. The static methods check that a manager exists before they touch it.
 */
#include "game/battle/perks/AbilityManager.h"

#include "game/battle/match/TDCore.h"
#include "game/battle/units/databases/Ability_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<AbilityManager> registeredAbilityManager;

void AbilityManager::OnCreate() {
    SceneSingleton::OnCreate();
    for (const auto& ability : Ability_DB::GetList())
        if (!ability->hideInInspector && std::ranges::count(unavailablePrefabIDList, ability->prefabID) == 0)
            Put(*ability, abilityList.size());
}

// Sets the amount even if it stays the same, because that raises the event with which subscribers
// learn the initial value.
void AbilityManager::OnStart() { SetRsc(startWithFullRsc ? rscCap : rsc); }

// ---------------------------------------------------------------- the list

Ability& AbilityManager::Put(const Ability& record, std::size_t index) {
    // Callers pass either the index of an existing ability or the size of the list, which keeps
    // `instanceID` equal to the index. A replaced ability's use count and cooldown are overwritten
    // with those of the record.
    Ability& ability = index < abilityList.size() ? abilityList[index] = record : abilityList.emplace_back(record);
    ability.instanceID = static_cast<int>(index);
    ability.stats.VerifyBaseStats(false, false, true);
    return ability;
}

Ability* AbilityManager::Find(int prefabID) {
    const auto found = std::ranges::find(abilityList, prefabID, &Ability::prefabID);
    return found != abilityList.end() ? &*found : nullptr;
}

void AbilityManager::AddAbility(int prefabID, int replacePrefabID) {
    const auto record = Ability_DB::GetPrefab(prefabID);
    if (!Available() || !record) return;
    const Ability* replaced = Instance()->Find(replacePrefabID);
    // If the ability to replace isn't in the match, the new one is appended.
    onNewAbilityE(
        Instance()->Put(*record, replaced != nullptr ? replaced->instanceID : Instance()->abilityList.size()));
}

// ---------------------------------------------------------------- activation

void AbilityManager::ActivateAbility(Ability& ability, const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer,
                                     float effectDuration) {
    if (effectDuration > 0 && effectDuration != ability.effectDurationOverride) {
        ability.effectDurationOverride = effectDuration;
        // The cached effects contain the old duration, and a changed duration doesn't alter the
        // perk version, so the lists must be reset by hand.
        ability.ResetEffectList();
    }
    ++ability.useCount;
    if (source != nullptr) {
        ability.currentCD = ability.Get(&Stats::cooldown, source->IsPlayer);
        GainRsc(-ability.GetCost(source->IsPlayer));
    }
    ability.effectOnActivate.Spawn(pos);
    if (ability.effectType == Ability::EffectType::Default) {
        if (ability.effectDelay > 0) StartRoutine(DelayedEffect(&ability, pos, source, target, isPlayer));
        else ability.AbilityEffect(pos, source, target, isPlayer);
    }
    // Aiming ends before the event is raised, so subscribers already see `InTargetSelectionMode`
    // return false.
    pendingTgtAbilityIdx = -1;
    onActivateAbilityE(ability);
}

// The pointer to the ability survives the wait even if abilities are added meanwhile, since
// appending to a `std::deque` doesn't move its elements.
engine::Routine AbilityManager::DelayedEffect(const Ability* ability, glm::vec3 pos, engine::Ref<Unit> source,
                                              engine::Ref<Unit> target, bool isPlayer) {
    const bool isForOne = target && !ability->alwaysUseAOE;
    // During the delay, a creep's object may be reused for another creep.
    const int instanceID = target ? target->instanceID : -1;
    co_await engine::StepSeconds(ability->effectDelay);
    // Only an attack on a single unit is dropped when its target is gone. An area attack still
    // strikes at `pos`.
    if (isForOne && (!target || target->instanceID != instanceID)) co_return;
    ability->AbilityEffect(pos, source.Get(), target.Get(), isPlayer);
}

// ---------------------------------------------------------------- the resource

void AbilityManager::SetRsc(int amount) { onAbilityRscChangedE(rsc = amount); }

void AbilityManager::GainRsc(int amount) {
    if (Available() && amount != 0) Instance()->SetRsc(Instance()->rsc + amount);
}

void AbilityManager::ModifyRscCap(int value) {
    if (!Available()) return;
    Instance()->rscCap += value;
    // A higher cap also brings the added amount: 80 of 100 with +20 becomes 100 of 120. A lower
    // cap only cuts off the excess: 80 of 100 with -30 becomes 70 of 70.
    Instance()->SetRsc(std::min(Instance()->rsc + std::max(value, 0), Instance()->rscCap));
}

void AbilityManager::MultiplyRscCap(float factor) {
    if (!Available()) return;
    // The cap and the amount change by the same difference. With a factor of 1.5, 80 of 100
    // becomes 130 of 150.
    const int gained = Rounding::HalfToEvenInt(static_cast<float>(Instance()->rscCap) * factor) - Instance()->rscCap;
    Instance()->rscCap += gained;
    Instance()->SetRsc(Instance()->rsc + gained);
}

void AbilityManager::ModifyRscRegen(float value) {
    if (Available()) Instance()->rscRegenRate += value;
}

void AbilityManager::ModifyRscRegenMultiplier(float value) {
    if (Available()) Instance()->rscRegenMultiplier += value;
}

void AbilityManager::OnUpdate() {
    if (pendingTgtAbilityIdx < 0) return;
    for (Ability& ability : abilityList)
        if (ability.OnCooldown()) ability.currentCD -= engine::Time::Delta();
    // An amount that `GainRsc` has raised above the cap also returns here, so the `min` below
    // doesn't take the excess away.
    if (rsc >= rscCap) return;
    // A frame's growth is too small for the integer `rsc`, so it is gathered first: at a rate of 2
    // and a multiplier of 1, a frame of 0.02 seconds adds 0.04. Only what is paid out is
    // subtracted below, and the rest counts towards the next payment.
    rscRegenCache += rscRegenRate * rscRegenMultiplier * engine::Time::Delta();
    if (rscRegenCache <= 1) return;
    const int grown = Rounding::ToInt(rscRegenCache);
    rscRegenCache -= static_cast<float>(grown);
    SetRsc(std::min(rsc + grown, rscCap));
}

void AbilityManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("useRscManagerForCost", useRscManagerForCost)("startWithFullRsc", startWithFullRsc)("rsc", rsc)("rscCap", rscCap);
    f("rscRegenRate", rscRegenRate)("rscRegenMultiplier", rscRegenMultiplier);
    f("unavailablePrefabIDList", unavailablePrefabIDList);
}

} // namespace TDCore
