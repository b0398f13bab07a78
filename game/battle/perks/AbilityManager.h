#pragma once

#include "game/battle/perks/Ability.h"
#include "game/core/singletons/SceneSingleton.h"

#include <deque>

namespace TDCore {

/// The abilities of a match, as copies that the match may change, and the resource that only abilities use.
class AbilityManager : public SceneSingleton<AbilityManager> {
public:
    bool useRscManagerForCost = false; ///< If true, compares prices with the match's resources instead of `rsc`.
    bool startWithFullRsc = true;
    int rsc = 0, rscCap = 100;
    /// The product of these is added to `rsc` every second, but only while the player is aiming.
    float rscRegenRate = 2, rscRegenMultiplier = 1;
    std::vector<int> unavailablePrefabIDList; ///< Ids of abilities that the match starts without.
    std::deque<Ability> abilityList;          ///< Each ability's `instanceID` is its index here.

    /// Returns nullptr if the match doesn't have the ability.
    Ability* Find(int prefabID);
    /// Activates an ability. Without a `source`, it is free and has no cooldown. If `effectDuration` is above 0, the
    /// ability's effects last that long from now on.
    void ActivateAbility(Ability& ability, const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer,
                         float effectDuration = 0);

    // These do nothing if there is no manager.
    /// Adds an ability. If the match has `replacePrefabID`, the new one takes its place.
    static void AddAbility(int prefabID, int replacePrefabID);
    /// Adds to the abilities' resource, even beyond the cap. A negative amount is spent.
    static void GainRsc(int amount);
    static void ModifyRscCap(int value);
    static void MultiplyRscCap(float factor);
    // These add `value` to `rscRegenRate` and `rscRegenMultiplier`.
    static void ModifyRscRegen(float value);
    static void ModifyRscRegenMultiplier(float value);

    /// Index of the ability for which the player is picking a place, or -1. Every activation resets it.
    int pendingTgtAbilityIdx = -1;
    static bool InTargetSelectionMode() { return Available() && Instance()->pendingTgtAbilityIdx >= 0; }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    Ability& Put(const Ability& record, std::size_t index);
    void SetRsc(int amount);
    engine::Routine DelayedEffect(const Ability* ability, glm::vec3 pos, engine::Ref<Unit> source,
                                  engine::Ref<Unit> target, bool isPlayer);

    float rscRegenCache = 0;
};

} // namespace TDCore
