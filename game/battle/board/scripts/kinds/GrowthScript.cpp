#include "game/battle/board/TowerChanges.h"
#include "game/battle/board/UnitTower.h"
#include "game/opponents/recordings/CassettePlayer.h"

namespace TDCore {

/// Turns into a random tower of the next level at its first harvest.
class GrowthScript : public AbstractTowerScript {
public:
    void OnHarvested() override {
        const bool isReplayed = CassettePlayer::IsReplaying(tower->IsPlayer);
        tower->cooldown = isReplayed ? 1 : std::numeric_limits<float>::infinity();
        if (!isReplayed) TowerChanges::Grow(*tower);
    }
};

static const engine::Registered<GrowthScript> registeredGrowthScript;

} // namespace TDCore
