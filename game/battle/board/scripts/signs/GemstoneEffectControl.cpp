/*
 * Rebuilds the tower's sign from its active effects whenever buffs have been given, then links it
 * to the neighbours that share its full row or column.
 */
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/Neighbours.h"

namespace TDCore {

/// Shows whether the tower's row, its column, or both are full of its card.
class GemstoneEffectControl : public AbstractTowerScript {
public:
    void OnBuffsGiven() override {
        using Badge = TowerSign::Badge;
        const bool row = tower->effects.IsEffectActive(ItemConstants::HORIZONTAL_YINYANG_EFFECT_ID);
        const bool column = tower->effects.IsEffectActive(ItemConstants::VERTICAL_YINYANG_EFFECT_ID);
        // Each branch replaces the whole sign, which also clears old links, so links must be added
        // afterwards. Without harmony, a column wins over a row.
        if (tower->effects.IsEffectActive(ItemConstants::HARMONY_YINYANG_EFFECT_ID))
            Sign() = {.state = TowerSign::State::Blazing, .badge = Badge::Harmony};
        else Sign() = {.badge = column ? Badge::Column : row ? Badge::Row : Badge::None};

        for (const UnitTower* neighbour : Neighbours::GetAdjacentTowers(*tower)) {
            // Node IDs that differ by 1 lie in the same row; other adjacent nodes lie in the
            // column.
            const bool isBeside = std::abs(neighbour->nodeID - tower->nodeID) == 1;
            if (isBeside ? row : column) ShowLinkTo(*neighbour);
        }
    }
};

static const engine::Registered<GemstoneEffectControl> registeredGemstoneEffectControl;

} // namespace TDCore
