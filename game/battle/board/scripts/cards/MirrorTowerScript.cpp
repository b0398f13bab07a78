#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/TDCore.h"
#include "game/opponents/recordings/CassettePlayer.h"

namespace TDCore {

/// Turns into the next tower that is added to the other board or removed from it, and keeps its own stars.
class MirrorTowerScript : public AbstractTowerScript {
public:
    void OnAwake() override { onNewTowerE.Subscribe(this, &MirrorTowerScript::MirrorTower); }

private:
    void MirrorTower(UnitTower& other) {
        if (other.IsPlayer == tower->IsPlayer || other.prefabID == tower->prefabID) return;
        if (CassettePlayer::IsReplaying(tower->IsPlayer)) return;
        if (isReplacing || tower->isMerging || TowerManager::GetTowerOnNode(tower->IsPlayer, tower->nodeID) != tower)
            return;
        isReplacing = true; // the copy may trigger a mirror on the other board, whose copy would trigger this one
        TowerManager::ReplaceTower(*tower, other.prefabID);
        isReplacing = false;
    }

    bool isReplacing = false;
};

static const engine::Registered<MirrorTowerScript> registeredMirrorTowerScript;

} // namespace TDCore
