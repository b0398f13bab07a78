#include "game/battle/board/UnitTower.h"
#include "game/battle/match/MergeGameStatTracker.h"

namespace TDCore {

/// Gives the tower its effect while the number of the side's towers of this card is even, or odd for the other kind.
class ParityScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        const bool wantsEven = tower->towerType == TowerType::Even;
        const bool holds = (CountOwnKind() % 2 == 0) == wantsEven;
        SetLit(holds);
        if (holds) Buff(*tower, OwnEffect());
        if (holds && wantsEven) MergeGameStatTracker::ActivateEvens(tower->IsPlayer, CountOwnKind());
    }
};

static const engine::Registered<ParityScript> registeredParityScript;

} // namespace TDCore
