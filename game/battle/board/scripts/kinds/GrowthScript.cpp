#include "game/battle/board/TowerChanges.h"
#include "game/battle/board/UnitTower.h"
#include "game/opponents/CassettePlayer.h"

namespace TDCore {

/// With its first harvest it grows into a random tower of the next level.
class GrowthScript : public AbstractTowerScript {
public:
    void OnHarvested() override {
        // What becomes of a recorded opponent's sprout is in the recording.
        const bool isReplayed = !tower->IsPlayer && CassettePlayer::UseAndReady();
        tower->cooldown = isReplayed ? 1 : std::numeric_limits<float>::infinity();
        if (!isReplayed) TowerChanges::Grow(*tower);
    }
};

static const engine::Registered<GrowthScript> registered;

} // namespace TDCore
