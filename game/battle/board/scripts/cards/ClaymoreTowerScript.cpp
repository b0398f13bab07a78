#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/skills/markers/ClaymoreNukePerk.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// The other version of its card lays nuclear mines, as any does next to a nuke. With its skill all are that version.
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
