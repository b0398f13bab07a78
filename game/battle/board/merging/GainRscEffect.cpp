/*
 * Adds up what the merging towers with this effect yield and pays it to their side in one sum.
 */
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/RscManager.h"

namespace TDCore {

/// Pays out the resources of each merged tower that has this effect.
class GainRscEffect : public IMergeEffect {
public:
    GainRscEffect() : IMergeEffect(MergeEffect::GainRsc) {}

    bool Trigger(Merge& merge) const override {
        std::vector<float> sum;
        for (const UnitTower* tower : {&merge.target, &merge.dragged}) {
            // The partner may be a wildcard without this effect, which then adds nothing.
            if (tower->mergeEffect != kind) continue;
            const std::vector<float> gain = tower->GetRscGain();
            // The lists may differ in length, so the sum grows to the longest: {2, 0} and {1, 0,
            // 3} give {3, 0, 3}.
            sum.resize(std::max(sum.size(), gain.size()));
            for (std::size_t i = 0; i < gain.size(); ++i) sum[i] += gain[i];
        }
        RscManager::MatchRscList(sum, 0);
        RscManager::GainBonusRsc(sum, RscManager::GainType::RscTower, merge.isPlayer);
        return true;
    }
};

static const GainRscEffect registeredGainRscEffect;

} // namespace TDCore
