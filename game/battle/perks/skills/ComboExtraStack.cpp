/*
 * Raises the side's combo tower count by one more when a merge has the effect of a combo tower and
 * the roll succeeds.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Gives each merge of combo towers a chance to count twice.
class ComboExtraStack : public LevelPerk {
public:
    float triggerChance = 0.2f;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("triggerChance", triggerChance);
    }

private:
    void ModifyMergeResult(Merge& merge) override {
        const auto isItsEffect = [&](const UnitTower& tower) {
            return tower.towerType == TowerType::Combo && merge.effect == IMergeEffect::GetEffect(tower);
        };
        // The roll comes last, so merges without a combo effect don't use one up. Either tower may
        // be the one that supplies the effect.
        if (!(isItsEffect(merge.dragged) || isItsEffect(merge.target)) || !Roll(triggerChance, IsPlayer)) return;
        TowerManager::IncrementComboTowerCount(IsPlayer);
        ShowSignOnBoth(IsPlayer, merge.target.nodeID);
    }
};

static const engine::Registered<ComboExtraStack> registeredComboExtraStack;

} // namespace TDCore
