/*
 * Raises the level in a supplement merge's result, before the tower is built from it.
 */
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Gives each helper a chance to add two stars instead of one.
class HelperLevelUp : public LevelPerk {
public:
    float triggerChance = 0.8f;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("triggerChance", triggerChance);
    }

private:
    void ModifyMergeResult(Merge& merge) override {
        if (merge.effect == nullptr || merge.effect->kind != MergeEffect::Supplement || !merge.effectResult) return;
        // This is a reference into the merge, so the change below reaches the tower that will be
        // built.
        TowerContract& helped = *merge.effectResult;
        // The roll comes first and so takes place even if the tower is already at its highest
        // level, which it can't exceed.
        if (!Roll(triggerChance, IsPlayer) || helped.level >= helped.prefab->HighestLevel()) return;
        ++helped.level;
        ShowSignOnBoth(IsPlayer, helped.nodeId);
    }
};

static const engine::Registered<HelperLevelUp> registeredHelperLevelUp;

} // namespace TDCore
