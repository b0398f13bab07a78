#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

namespace TDCore {

/// Adds a star to the tower that the helper merges with. That tower keeps its card.
class HelperEffect : public IMergeEffect {
public:
    HelperEffect() : IMergeEffect(MergeEffect::Supplement, Priority::Replaces) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.mergeEffect != MergeEffect::Wildcard && dragged.level == target.level;
    }

    bool Trigger(Merge& merge) const override {
        UnitTower& helped = merge.PartnerOf(merge.Holder(kind));
        merge.LevelUpTowerToValue(helped, helped.level + 1);
        return false;
    }
};

static const HelperEffect registeredHelperEffect;

} // namespace TDCore
