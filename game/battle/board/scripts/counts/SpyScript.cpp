#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"

namespace TDCore {

/// Gives the tower its effect once for each tower on the other board.
class SpyScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        const int rivals = static_cast<int>(TowerManager::GetActiveTowerList(!tower->IsPlayer).size());
        Sign().count = rivals;
        Buff(*tower, OwnEffect(), rivals);
    }
};

static const engine::Registered<SpyScript> registeredSpyScript;

} // namespace TDCore
