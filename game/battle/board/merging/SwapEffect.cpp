#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

namespace TDCore {

/// Lets the two towers change places. Both keep their ammunition and timers.
class SwapEffect : public IMergeEffect {
public:
    SwapEffect() : IMergeEffect(MergeEffect::Swap, Priority::Replaces) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.mergeEffect != MergeEffect::Wildcard && OnlyOneHas(kind, dragged, target);
    }

    bool Trigger(Merge& merge) const override {
        const TowerContract contracts[] = {Crossing(merge, merge.target), Crossing(merge, merge.dragged)};
        for (const TowerContract& contract : contracts) TowerManager::BuildTower(contract);
        return false;
    }

private:
    static TowerContract Crossing(const Merge& merge, UnitTower& tower) {
        TowerContract contract = TowerContract::Continuing(tower);
        contract.nodeId = merge.PartnerOf(tower).nodeID;
        contract.towerArgs = tower.GenerateTowerArgs();
        return merge.WithReplacedTowers(std::move(contract));
    }
};

static const SwapEffect registeredSwapEffect;

} // namespace TDCore
