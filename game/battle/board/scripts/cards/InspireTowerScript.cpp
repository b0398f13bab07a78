#include "game/battle/board/TowerArgs.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/board/scripts/Neighbours.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// Each of these towers has a plus or a minus. When two towers with the same sign merge, all towers next to the target
/// gain or lose a star.
class InspireTowerScript : public AbstractTowerScript, IMergeEffect {
public:
    /// The sign depends on the number that the master drew when it built the tower, so that both devices agree.
    void OnAwake() override { SetVariant(static_cast<float>(tower->buildNumber) / 100 < CustomStat()); }

    IMergeEffect* GetMergeEffect() override { return this; }

    void OnSaveMigratedArgs(TowerArgs& args) const override { args.Set("itts_type", isPlus ? 0 : 1); }
    void OnRestoreMigratedArgs(const TowerArgs& args) override {
        int type = isPlus ? 0 : 1;
        args.Get("itts_type", type);
        SetVariant(type == 0);
    }

private:
    void SetVariant(bool plus) {
        isPlus = plus;
        Sign().badge = plus ? TowerSign::Badge::Plus : TowerSign::Badge::Minus;
    }

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.prefabID == target.prefabID && CanStandardMerge(dragged, target);
    }

    bool Trigger(Merge& merge) const override {
        const auto hasPlus = [](const UnitTower& each) { return each.GetComponent<InspireTowerScript>()->isPlus; };
        if (hasPlus(merge.dragged) != hasPlus(merge.target)) return true;
        const EffectPtr effect = Effect_DB::GetPrefab(isPlus ? "InspirePromote" : "InspireDemote");
        for (UnitTower* neighbour : Neighbours::GetAdjacentTowers(merge.target))
            if (!neighbour->isMerging) neighbour->ApplyEffect(effect);
        return true;
    }

    bool isPlus = true;
};

static const engine::Registered<InspireTowerScript> registeredInspireTowerScript;

} // namespace TDCore
