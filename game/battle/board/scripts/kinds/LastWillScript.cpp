#include "game/battle/board/UnitTower.h"
#include "game/battle/board/effects/NukeLaunch.h"
#include "game/battle/perks/RscManager.h"

namespace TDCore {

/// Lets a tower that pays or launches a rocket when it is merged also do so when a hit kills it.
class LastWillScript : public AbstractTowerScript {
public:
    void OnKilled() override {
        if (tower->mergeEffect == MergeEffect::Nuke) return NukeLaunch::SpawnNuke(*tower);
        RscManager::GainBonusRsc(tower->GetRscGain(), RscManager::GainType::RscTower, tower->IsPlayer);
    }
};

static const engine::Registered<LastWillScript> registeredLastWillScript;

} // namespace TDCore
