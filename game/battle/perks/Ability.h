#pragma once

#include "game/battle/units/effects/Effect.h"

namespace TDCore {

/// An attack that can be fired at a place or at a single unit. Traps use abilities, and in matches with ability buttons
/// the player fires them directly.
class Ability : public TDItem {
public:
    enum class TargetType { Hostile, Friendly, All };
    enum class EffectType { Default, Custom /* subscribers of `onActivateAbilityE` do the rest */ };
    enum class Status { Ready, OnCooldown, InsufficientRsc, UseLimitReached };

    bool requireTargetSelection = true;
    bool requireUnitAsTarget = false; ///< Whether the player must pick a place with a unit.
    TargetType targetType = TargetType::Hostile;
    int useLimit = -1; ///< The most uses in a match, without those that perks add. Below 1 for any number.
    float cost = 10;   ///< In the abilities' own resource.
    EffectType effectType = EffectType::Default;
    float effectDelay = 0;            ///< Seconds from activation to the attacks.
    bool alwaysUseAOE = false;        ///< If true, hits a whole area, even if the target is a single unit.
    float effectDurationOverride = 0; ///< If above 0, the duration of its effects, in seconds.
    Stats stats;
    VisualObject effectOnActivate, effectOnTarget;
    bool hideInInspector = false; ///< If true, matches start without the ability.

    int useCount = 0;
    float currentCD = 0;

    /// Returns whether the player can use the ability now, or why not.
    Status IsReady() const;
    bool OnCooldown() const { return currentCD > 0; }
    /// Returns how far the cooldown has progressed, from 0 to 1.
    float GetCDRatio(bool isPlayer) const;
    int GetUseLimit(bool isPlayer) const;
    bool UseLimitReached(bool isPlayer) const { return useLimit >= 1 && useCount >= GetUseLimit(isPlayer); }
    /// Returns the uses left and the limit, such as "2/3", or an empty string if there is no limit.
    std::string GetUseLimitText(bool isPlayer) const;
    int GetCost(bool isPlayer) const;
    /// Returns the player's price in the match's resources.
    std::vector<float> GetCostRsc() const;

    /// Returns a stat, including the changes by the side's perks.
    float Get(Stat stat, bool isPlayer) const;
    /// Returns the effects of the ability's hits, including the changes by the side's perks. The list is cached.
    const EffectList& GetEffectList(bool isPlayer) const;
    void ResetEffectList() { cachedEffects[false].isCurrent = cachedEffects[true].isCurrent = false; }

    /// Performs only the attacks. `AbilityManager::ActivateAbility` also handles the cost, the cooldown and the delay.
    void AbilityEffect(const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer) const;
    void Describe(engine::Fields& f);

private:
    EffectPtr Bind(const Effect& effect, int index, bool isPlayer, bool sign) const;
    struct Cached {
        EffectList list;
        bool isCurrent = false;
        unsigned perks = 0;
    };
    mutable Cached cachedEffects[2]; ///< The other side's effects, and the player's.
};

} // namespace TDCore
