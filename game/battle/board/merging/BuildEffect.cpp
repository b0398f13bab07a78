/*
 * Gives a merge a free random tower on top of its regular result, and sometimes a second one
 * through a skill.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/skills/markers/ExtraBuildPerk.h"
#include "game/battle/units/databases/LevelPerk_DB.h"

namespace TDCore {

/// Builds a random tower for free, in addition to the merge's regular result.
class BuildEffect : public IMergeEffect {
public:
    BuildEffect() : IMergeEffect(MergeEffect::Build) {}

    bool Trigger(Merge& merge) const override {
        const bool isPlayer = merge.isPlayer;
        // If no tower could be built on a random node, it goes to the node of the dragged tower,
        // which this merge uses up.
        if (!TowerManager::BuildRandomTowerOnRandomNode(0, isPlayer))
            TowerManager::BuildRandomTower(
                merge.WithReplacedTowers({.isPlayer = isPlayer, .nodeId = merge.dragged.nodeID}));

        const int card = merge.Holder(kind).PlayerInfoStaticId;
        const auto* skill = LevelPerk_DB::GetSelected<ExtraBuildPerk>(card, isPlayer);
        // The build comes last in the condition, so the sign shows only if the roll succeeded and
        // a second tower was really built. This one has no fallback node.
        if (skill != nullptr && LevelPerk::Roll(skill->triggerChance, isPlayer) &&
            TowerManager::BuildRandomTowerOnRandomNode(0, isPlayer))
            skill->ShowSignOnBoth(isPlayer, merge.target.nodeID);
        return true;
    }
};

static const BuildEffect registeredBuildEffect;

} // namespace TDCore
