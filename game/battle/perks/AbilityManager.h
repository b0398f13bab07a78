#pragma once

#include "game/battle/perks/Ability.h"
#include "game/core/singletons/SceneSingleton.h"

#include <deque>

namespace TDCore {

/// The abilities of a match, as copies that it may change, and the one resource that they have to themselves.
class AbilityManager : public SceneSingleton<AbilityManager> {
public:
    bool useRscManagerForCost = false; ///< An ability is ready when the match's resources could pay for it.
    bool startWithFullRsc = true;
    int rsc = 0, rscCap = 100;
    float rscRegenRate = 2, rscRegenMultiplier = 1; ///< Their product comes in each second in which the player aims.
    std::vector<int> unavailablePrefabIDList;       ///< Left out of this match.
    std::deque<Ability> abilityList;                ///< Each knows its place as its `instanceID`.

    /// None when the match doesn't have it.
    Ability* Find(int prefabID);
    /// Only one with a source costs anything and has to cool down. A duration above 0 holds for the ability's effects
    /// from now on.
    void ActivateAbility(Ability& ability, const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer,
                         float effectDuration = 0);

    // Without a manager these do nothing.
    /// In the place of another, if the match has that one.
    static void AddAbility(int prefabID, int replacePrefabID);
    /// Whatever the cap says. A negative amount is spent.
    static void GainRsc(int amount);
    static void ModifyRscCap(int value);
    static void MultiplyRscCap(float factor);
    // Both add.
    static void ModifyRscRegen(float value);
    static void ModifyRscRegenMultiplier(float value);

    /// The ability for which the player is picking a place; -1 for none. Every activation ends that.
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
