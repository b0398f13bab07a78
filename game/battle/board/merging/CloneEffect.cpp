#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

namespace TDCore {

/// Turns the clone into a copy of the tower that it merges with. Both stay on their nodes.
class CloneEffect : public IMergeEffect {
public:
    CloneEffect() : IMergeEffect(MergeEffect::Duplicate, Priority::Replaces) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.mergeEffect != MergeEffect::Wildcard && OnlyOneHas(kind, dragged, target);
    }

    bool Trigger(Merge& merge) const override {
        UnitTower& clone = merge.Holder(kind);
        UnitTower& original = merge.PartnerOf(clone);
        merge.Keep(original);
        BoardVisuals::VisualEffect(VisualEffectId::CloneEffect, merge.isPlayer, merge.dragged.nodeID);
        merge.effectResult = TowerContract::FromTower(original);
        merge.effectResult->nodeId = clone.nodeID;
        return false;
    }
};

static const CloneEffect registeredCloneEffect;

} // namespace TDCore
