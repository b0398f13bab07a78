#include "game/battle/board/scripts/TowerBuffs.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/PerkManager.h"

namespace TDCore {

static const engine::Registered<TowerBuffs> registeredTowerBuffs;

void TowerBuffs::OnCreate() {
    for (auto* event : {&onNewTowerE, &onMergeTowerE})
        event->Subscribe(this, [this](UnitTower&) { boardChanged = true; });
}

void TowerBuffs::OnStep() {
    const auto towers = TowerManager::GetActiveTowerList();
    int levelsNow = 0;
    for (const UnitTower* tower : towers) levelsNow += tower->level;
    if (!boardChanged && perks == PerkManager::Version() && levels == levelsNow) return;
    boardChanged = false;
    perks = PerkManager::Version();
    levels = levelsNow;

    for (UnitTower* tower : towers) {
        tower->effects.RemoveEffectsOf(giver);
        tower->UpdateStatsCache();
    }
    for (const UnitTower* tower : towers) tower->scripts.Call(&AbstractTowerScript::OnBoardChanged);
    for (const UnitTower* tower : towers) tower->scripts.Call(&AbstractTowerScript::OnBuffsGiven);
}

} // namespace TDCore
