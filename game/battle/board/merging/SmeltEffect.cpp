#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/perks/RscManager.h"

namespace TDCore {

/// Melts the target into hammers, more for each of its stars. The forge returns to its node.
class SmeltEffect : public IMergeEffect {
public:
    SmeltEffect() : IMergeEffect(MergeEffect::Smelt, Priority::Melts) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.mergeEffect == kind && (target.mergeEffect != kind || dragged.level != target.level);
    }

    bool Trigger(Merge& merge) const override {
        UnitTower& forge = merge.dragged;
        std::vector<float> gain = forge.GetRscGain();
        for (float& amount : gain) amount *= static_cast<float>(merge.target.level + 1);
        RscManager::GainBonusRsc(gain, RscManager::GainType::Generic, merge.isPlayer);
        merge.Keep(forge);
        return false;
    }

    void Show(const Merge& merge) const override {
        merge.dragged.effectSold.Spawn(merge.target.GetPos());
        merge.dragged.IconAnimationTrigger("HAMMER");
        MergeGameStatTracker::ForgeTower(merge.isPlayer);
    }
};

static const SmeltEffect registeredSmeltEffect;

} // namespace TDCore
