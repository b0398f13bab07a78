#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// Time runs slower for the rival's towers, or in co-op faster for the partner's, unless they have more stars than it.
class TimeTowerScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        const int id = GameControl::IsCoopMode() ? ItemConstants::TIME_COOP : ItemConstants::TIME_PVP;
        // Not signed with its level: of several such towers only one counts.
        const EffectPtr effect = Effect_DB::GetPrefab(id)->ModifyWithPerk(tower->IsPlayer);
        int reached = 0;
        for (UnitTower* other : TowerManager::GetActiveTowerList(!tower->IsPlayer)) {
            if (other->level > tower->level) continue;
            Buff(*other, effect);
            ++reached;
        }
        Sign().count = reached;
    }
};

static const engine::Registered<TimeTowerScript> registeredTimeTowerScript;

} // namespace TDCore
