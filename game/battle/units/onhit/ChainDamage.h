#pragma once

#include "engine/scene/Layout.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"

namespace TDCore {

/// Damage that jumps from the creep that was hit to those nearest to it. It can get weaker with every jump.
class ChainDamage : public OnHitBehaviour {
public:
    float chainDamageMultiplier = 0.7f;
    int chainCount = 3; ///< Number of creeps, including the one that was hit.
    bool scaleChainCountWithStars = false;
    bool decayChainDamage = true;
    /// Whether the creep that was hit also takes chain damage, in addition to the attack's own.
    bool applyChainDamageToFirstTarget = true;
    bool onlyChainOnUniqueSO = false;
    engine::TemplateName chainedDamageVis{"battle/effects/Chain"};
    static constexpr float chainSeconds = 0.2f; ///< How long the chain is visible.

    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override;
    void Describe(engine::Fields& f) override;

private:
    float GetChainDamage(const AttackInfo& attack, int link) const;
};

} // namespace TDCore
