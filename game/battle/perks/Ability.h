#pragma once

#include "game/battle/units/effects/Effect.h"

namespace TDCore {

/// An attack in a box, fired at a place or at one unit. Traps carry them, and where a match has the row of buttons
/// the player fires them himself.
class Ability : public TDItem {
public:
    enum class TargetType { Hostile, Friendly, All };
    enum class EffectType { Default, Custom /* whoever hears of its activation does the rest */ };
    enum class Status { Ready, OnCooldown, InsufficientRsc, UseLimitReached };

    bool requireTargetSelection = true;
    bool requireUnitAsTarget = false; ///< The place that the player picks must hold one.
    TargetType targetType = TargetType::Hostile;
    int useLimit = -1; ///< In a match; below 1: any number of times.
    float cost = 10;   ///< In the abilities' own resource.
    EffectType effectType = EffectType::Default;
    float effectDelay = 0;            ///< Seconds from its activation to its attacks.
    bool alwaysUseAOE = false;        ///< Reaches all around the place, also when it is given one unit.
    float effectDurationOverride = 0; ///< Above 0: how long its effects last.
    Stats stats;
    VisualObject effectOnActivate, effectOnTarget;
    bool hideInInspector = false; ///< Not for matches.

    int useCount = 0;
    float currentCD = 0;

    /// For the player.
    Status IsReady() const;
    bool OnCooldown() const { return currentCD > 0; }
    /// From 0 to 1, when it is ready again.
    float GetCDRatio(bool isPlayer) const;
    int GetUseLimit(bool isPlayer) const;
    bool UseLimitReached(bool isPlayer) const { return useLimit >= 1 && useCount >= GetUseLimit(isPlayer); }
    /// Such as "2/3"; empty without a limit.
    std::string GetUseLimitText(bool isPlayer) const;
    int GetCost(bool isPlayer) const;
    /// The player's price in the match's resources.
    std::vector<float> GetCostRsc() const;

    /// A stat as the side's perks change it.
    float Get(Stat stat, bool isPlayer) const;
    /// The effects of its hits, as the side's perks change them. Kept until that changes.
    const EffectList& GetEffectList(bool isPlayer) const;
    void ResetEffectList() { cachedEffects[false].isCurrent = cachedEffects[true].isCurrent = false; }

    /// Its attacks. `AbilityManager::ActivateAbility` does all that goes with them.
    void AbilityEffect(const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer) const;
    void Describe(engine::Fields& f);

private:
    EffectPtr Bind(const Effect& effect, int index, bool isPlayer, bool sign) const;
    struct Cached {
        EffectList list;
        bool isCurrent = false;
        unsigned perks = 0;
    };
    mutable Cached cachedEffects[2]; ///< Of the opponent, and of the player.
};

} // namespace TDCore
