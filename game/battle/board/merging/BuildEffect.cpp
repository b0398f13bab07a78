#include "game/battle/board/TowerManager.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/ExtraBuildPerk.h"
#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/opponents/CassetteController.h"

namespace TDCore {

/// One more tower, for free.
class BuildEffect : public IMergeEffect {
public:
    BuildEffect() : IMergeEffect(MergeEffect::Build) {}

    bool Trigger(Merge& merge) const override {
        const bool isPlayer = merge.isPlayer;
        if (!TowerManager::BuildRandomTowerOnRandomNode(0, isPlayer))
            TowerManager::BuildRandomTower(merge.InTheirPlace({.isPlayer = isPlayer, .nodeId = merge.dragged.nodeID}));

        const int card = merge.Holder(kind).PlayerInfoStaticId;
        const auto* perk = dynamic_cast<const ExtraBuildPerk*>(LevelPerk_DB::GetSelectedPerk(card, isPlayer));
        if (perk != nullptr &&
            CassetteController::GetRandom(isPlayer, SpawnManager::IsBossWave()).NextDouble() <= perk->triggerChance)
            TowerManager::BuildRandomTowerOnRandomNode(0, isPlayer);
        return true;
    }
};

static const BuildEffect registered;

} // namespace TDCore
