#include "game/battle/board/UnitTower.h"

namespace TDCore {

/// Gives its effects to the neighbours that it supports.
class SupportScript : public AbstractTowerScript {
public:
    void OnBoardChanged() override { Support(tower->GetSupportEffect()); }
};

static const engine::Registered<SupportScript> registeredSupportScript;

} // namespace TDCore
