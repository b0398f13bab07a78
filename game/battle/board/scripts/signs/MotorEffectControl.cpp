#include "game/battle/board/BuildPlatform.h"
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/Neighbours.h"

namespace TDCore {

/// Shows whether the tower leads a ritual (`CultistScript`) or takes part in one, and shows links to neighbours of its
/// card. While it does neither, it marks the free nodes around it where such neighbours could stand.
class MotorEffectControl : public AbstractTowerScript {
public:
    void OnBuffsGiven() override {
        using enum TowerSign::State;
        const bool leads = tower->effects.IsEffectActive(ItemConstants::MOTOR_VIBE_EFFECT_ID);
        const bool takesPart = tower->effects.IsEffectActive(ItemConstants::MOTOR_CRIT_EFFECT_ID);
        Sign() = {.state = leads ? Blazing : takesPart ? Lit : Plain};
        for (const UnitTower* neighbour : Neighbours::GetAdjacentTowers(*tower))
            if (neighbour->prefabID == tower->prefabID) ShowLinkTo(*neighbour);
        if (Sign().state != Plain || !tower->buildPlatform) return;
        for (const auto direction : BuildPlatform::directions)
            if (!tower->buildPlatform->IsNeighbourOccupied(tower->nodeID, direction, -1, true))
                Sign().wishes |= 1u << static_cast<int>(direction);
    }
};

static const engine::Registered<MotorEffectControl> registeredMotorEffectControl;

} // namespace TDCore
