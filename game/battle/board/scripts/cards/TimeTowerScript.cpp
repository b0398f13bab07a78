#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// Slows down time for the opponent's towers, unless they have more stars than this one. In co-op, it speeds up time
/// for the partner's towers instead.
class TimeTowerScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        const int id = GameControl::IsCoopMode() ? ItemConstants::TIME_COOP : ItemConstants::TIME_PVP;
        // Without `SetType`, the effects of several such towers count as the same one, so they don't add up.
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
