#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/opponents/recordings/CassettePlayer.h"

namespace TDCore {

/// Moves the towers that the boss hits to random free nodes of their board. The towers keep their state.
class ShuffleBossScript : public engine::Component {
public:
    void OnCreate() override {
        GetComponent<UnitCreep>()->abilities.OnCreepAOEFunction.Subscribe(this, &ShuffleBossScript::ShuffleTowers);
    }

private:
    void ShuffleTowers(const std::vector<Unit*>& targets) {
        if (!GameController::IsMasterClient()) return;
        // Remove all towers before rebuilding any, so that they can take each other's places.
        std::vector<TowerContract> contracts;
        for (Unit* target : targets) {
            UnitTower* tower = target->GetTower();
            if (tower == nullptr || !tower->object->IsActive() || CassettePlayer::IsReplaying(tower->IsPlayer))
                continue;
            TowerContract& contract = contracts.emplace_back(TowerContract::Continuing(*tower));
            contract.towerArgs = tower->GenerateTowerArgs();
            contract.nodeId = -1;
        }
        for (const TowerContract& contract : contracts)
            if (contract.oldTower) TowerManager::RemoveTowerImmediate(*contract.oldTower);
        for (TowerContract& contract : contracts) TowerManager::BuildTower(std::move(contract));
    }
};

static const engine::Registered<ShuffleBossScript> registeredShuffleBossScript;

} // namespace TDCore
