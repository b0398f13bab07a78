#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

namespace TDCore {

/// The two change places, each with its ammunition and its timers.
class SwapEffect : public IMergeEffect {
public:
    SwapEffect() : IMergeEffect(MergeEffect::Swap, Priority::Replaces) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.mergeEffect != MergeEffect::Wildcard && OnlyOneHas(kind, dragged, target);
    }

    bool Trigger(Merge& merge) const override {
        // Both are read before either is built: the first build already changes what the other one's scripts see.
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
