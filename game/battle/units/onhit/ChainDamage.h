#pragma once

#include "engine/scene/Layout.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"

namespace TDCore {

/// Jumps from the creep that was hit to those nearest to it, weaker with every jump.
class ChainDamage : public OnHitBehaviour {
public:
    float chainDamageMultiplier = 0.7f;
    int chainCount = 3; ///< With the one that was hit.
    bool scaleChainCountWithStars = false;
    bool decayChainDamage = true;
    bool applyChainDamageToFirstTarget = true; ///< It takes its own damage and the chain's.
    bool onlyChainOnUniqueSO = false;
    engine::TemplateName chainedDamageVis{"battle/effects/Chain"};
    static constexpr float chainSeconds = 0.2f; ///< How long the chain is seen.

    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override;
    void Describe(engine::Fields& f) override;

private:
    float GetChainDamage(const AttackInfo& attack, int link) const;
};

} // namespace TDCore
