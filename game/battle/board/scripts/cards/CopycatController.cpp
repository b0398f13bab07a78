#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/databases/Tower_DB.h"

namespace TDCore {

/// If a copycat is merged, the result is usually the card of the last tower that its side has built, other than a
/// copycat. This is a component of the match and not of the copycat, since the last tower may have been built before
/// there was any copycat.
class CopycatController : public engine::Component {
public:
    void OnCreate() override {
        onNewTowerE.Subscribe(this, &CopycatController::OnTowerBuilt);
        TowerManager::ModifyMergeResult.Subscribe(this, &CopycatController::ModifyMergeResult);
    }

private:
    static bool IsCopycat(const UnitTower& tower) {
        return tower.PlayerInfoStaticId == ItemConstants::COPYCAT_STATIC_ID;
    }
    static bool HasOwnMergeRule(const UnitTower& tower) {
        using enum MergeEffect;
        return tower.mergeEffect == Duplicate || tower.mergeEffect == Supplement || tower.mergeEffect == Swap;
    }

    void OnTowerBuilt(UnitTower& tower) {
        const bool hasLeft = TowerManager::GetTowerOnNode(tower.IsPlayer, tower.nodeID) != &tower;
        if (!hasLeft && !IsCopycat(tower)) lastBuilt[tower.IsPlayer] = &tower;
    }

    void ModifyMergeResult(Merge& merge) {
        if (!IsCopycat(merge.dragged) && !IsCopycat(merge.target)) return;
        if (HasOwnMergeRule(merge.dragged) || HasOwnMergeRule(merge.target)) return;
        // If a copycat is melted or jolted, that isn't a merge: there is no new tower to choose.
        if (!merge.destroyOldTower || !merge.destroyTargetTower) return;
        if (const auto& model = lastBuilt[merge.isPlayer])
            merge.effectResult = {.prefab = Tower_DB::GetPrefab(model->prefabID), .isPlayer = merge.isPlayer};
        if (!merge.effectResult) return;
        merge.effectResult->level = merge.target.level + 1;
        merge.effectResult->nodeId = merge.target.nodeID;
        merge.effectResult->playStandardMergeEffect = true;
        merge.regularResult.reset();
    }

    engine::Ref<UnitTower> lastBuilt[2];
};

static const engine::Registered<CopycatController> registeredCopycatController;

} // namespace TDCore
