#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/units/attack/AttackInfo.h"

namespace TDCore {

/// A row full of its card gives one buff, a full column another. Both are harmony: then it also hits once more for each
/// of its stars and each tower of its side that is in balance.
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
