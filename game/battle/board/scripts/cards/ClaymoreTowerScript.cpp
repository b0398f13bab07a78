#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/skills/markers/ClaymoreNukePerk.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// The alternative version of this card lays nuclear mines, as every claymore does next to a nuke tower. With the
/// skill, all claymores are the alternative version.
class ClaymoreTowerScript : public AbstractTowerScript {
public:
    void OnInit() override {
        if (Skill<ClaymoreNukePerk>() != nullptr) tower->isAltVersion = true;
        SetSkillActs(tower->isAltVersion);
        OnBoardChanged();
        OnBuffsGiven();
    }

    void OnBoardChanged() override {
        if (tower->isAltVersion) Buff(*tower, NukeSupport());
    }

    void OnBuffsGiven() override {
        const bool isNuclear = tower->effects.IsEffectActive(NukeSupport()->prefabID);
        Sign().badge = isNuclear ? TowerSign::Badge::Nuclear : TowerSign::Badge::None;
    }

private:
    static EffectPtr NukeSupport() { return Effect_DB::GetPrefab("Nuke Support"); }
};

static const engine::Registered<ClaymoreTowerScript> registeredClaymoreTowerScript;

} // namespace TDCore
