#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/Neighbours.h"
#include "game/battle/match/MergeGameStatTracker.h"

namespace TDCore {

/// Adjacent machines form a chain. Each machine gets its effect once for every other machine in the chain.
class MachineScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        const int length = static_cast<int>(Neighbours::GetChainedTowers(*tower).size());
        for (const EffectPtr& effect : tower->GetSupportEffect()) Buff(*tower, effect, length - 1);
        MergeGameStatTracker::ChainMachine(tower->IsPlayer, length);

        tower->showUniqueShootObject = length > 1;
        Sign().links = 0;
        for (const UnitTower* link : Neighbours::GetSupportedTowers(*tower)) ShowLinkTo(*link);
    }
};

static const engine::Registered<MachineScript> registeredMachineScript;

} // namespace TDCore
