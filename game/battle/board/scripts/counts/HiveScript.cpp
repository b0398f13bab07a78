#include "game/battle/board/UnitTower.h"

namespace TDCore {

/// Gives the tower its effect once for each tower of this card on its board.
class HiveScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override {
        Sign().count = CountOwnKind();
        Buff(*tower, OwnEffect(), CountOwnKind());
    }
};

static const engine::Registered<HiveScript> registeredHiveScript;

} // namespace TDCore
