#include "game/battle/board/UnitTower.h"

namespace TDCore {

/// Gives the tower its effects while its side has six or seven towers of this card.
class SixSevenTowerScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        const int count = CountOwnKind();
        const bool holds = count == 6 || count == 7;
        SetLit(holds);
        Sign().count = count;
        if (!holds) return;
        for (const EffectPtr& effect : EffectList(tower->GetEffectOnHit())) Buff(*tower, effect);
    }
};

static const engine::Registered<SixSevenTowerScript> registeredSixSevenTowerScript;

} // namespace TDCore
