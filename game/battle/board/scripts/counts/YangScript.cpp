#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// Gets a buff while its row is full of this card, and another while its column is. Both together are harmony, which
/// multiplies its damage by its own stars and by the number of the side's towers that have any of these buffs.
class YangScript : public AbstractTowerScript {
public:
    enum SwitchList { RowEffect, ColumnEffect, HarmonyEffect };

    void OnBoardChanged() override {
        const BuildPlatform* board = tower->buildPlatform.Get();
        if (board == nullptr) return;
        const bool row = std::ssize(board->GetTowersInRow(tower->nodeID, tower->prefabID)) == board->GetColumnCount();
        const bool column =
            std::ssize(board->GetTowersInColumn(tower->nodeID, tower->prefabID)) == board->GetRowCount();
        if (row) Buff(*tower, SwitchEffect(RowEffect));
        if (column) Buff(*tower, SwitchEffect(ColumnEffect));
        if (row && column) Buff(*tower, SwitchEffect(HarmonyEffect));
        tower->showUniqueShootObject = row && column;
    }

    void ModifyDamage(AttackInfo& attack, Unit&) override {
        if (!tower->effects.IsEffectActive(ItemConstants::HARMONY_YINYANG_EFFECT_ID)) return;
        const int inBalance =
            TowerManager::CountTowersWithEffect(tower->IsPlayer, ItemConstants::ALL_YINYANG_EFFECT_IDS);
        attack.damage *= static_cast<float>(inBalance * (tower->level + 1));
    }
};

static const engine::Registered<YangScript> registeredYangScript;

} // namespace TDCore
