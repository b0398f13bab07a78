#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"

namespace TDCore {

/// Shows the side's combo count, which rises with its merges of combo towers.
class CounterTowerDisplay : public AbstractTowerScript {
public:
    void OnAwake() override {
        Sign().countShimmers = true;
        Sign().count = TowerManager::GetComboTowerMergeCount(tower->IsPlayer);
        TowerManager::ComboTowerMergeCountChanged.Subscribe(this, [this](bool isPlayer, int count) {
            if (isPlayer == tower->IsPlayer) Sign().count = count;
        });
    }
};

static const engine::Registered<CounterTowerDisplay> registeredCounterTowerDisplay;

} // namespace TDCore
