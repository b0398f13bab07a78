#include "game/battle/board/UnitTower.h"
#include "game/battle/match/MergeGameStatTracker.h"

namespace TDCore {

/// Has its effect while its side has an even number of this card, or an odd one, depending on the tower's kind.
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
