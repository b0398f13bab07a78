#pragma once

#include "game/battle/units/effects/Effect.h"

namespace TDCore {

/// An attack in a box, fired at a place or at one unit. Traps carry them.
class Ability : public TDItem {
public:
    enum class TargetType { Hostile, Friendly, All };
    TargetType targetType = TargetType::Hostile;
    bool alwaysUseAOE = false;        ///< Reaches all around the place, also when it is given one unit.
    float effectDurationOverride = 0; ///< Above 0: how long its effects last.
    Stats stats;
    VisualObject effectOnActivate, effectOnTarget;
    bool hideInInspector = false; ///< Not for matches.

    /// A stat as the side's perks change it.
    float Get(Stat stat, bool isPlayer) const;
    /// The effects of its hits, as the side's perks change them. Kept until that changes.
    const EffectList& GetEffectList(bool isPlayer) const;
    void ResetEffectList() { cachedEffects[false].isCurrent = cachedEffects[true].isCurrent = false; }

    void Activate(const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer);
    void Describe(engine::Fields& f);

private:
    EffectPtr Bind(const Effect& effect, int index, bool isPlayer) const;
    struct Cached {
        EffectList list;
        bool isCurrent = false;
        unsigned perks = 0;
    };
    mutable Cached cachedEffects[2]; ///< Of the opponent, and of the player.
};

} // namespace TDCore
