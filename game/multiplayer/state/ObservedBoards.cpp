#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/LeylineController.h"
#include "game/multiplayer/state/ObservedState.h"

using namespace TDCore;

/// Shares the state of the boards that outlasts their towers: the charge of the nodes, the leylines, and whether towers
/// may be placed beside the boards.
class ObservedBoards : public ObservedState {
public:
    static constexpr int highestCharge = 1000;

    void Observe() override {
        for (const bool isMasters : {true, false}) {
            const bool isPlayer = isMasters == state.IsWriting();
            ObserveCharges(*TowerManager::GetPlatform(isPlayer));
            LeylineController::Instance()->Observe(state, isPlayer);
        }
        state(TowerManager::Instance()->freeFormMode);
    }

private:
    void ObserveCharges(BuildPlatform& board) {
        std::vector<int> charges;
        for (int id = 0; const NodeTD* node = board.GetNode(id); ++id) charges.push_back(node->teslaCharge);
        if (!state(charges)) return;
        for (int id = 0; id < std::ssize(charges) && board.GetNode(id) != nullptr; ++id)
            board.GetNode(id)->teslaCharge = std::clamp(charges[id], 0, highestCharge);
    }
};

static const engine::Registered<ObservedBoards> registeredObservedBoards;
