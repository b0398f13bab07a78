#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/TDCore.h"
#include "game/opponents/recordings/CassettePlayer.h"

namespace TDCore {

/// Thinks for a while, and then turns into the card that stands most often on its board. What it has become goes on
/// following the crowd, and doesn't count as part of it.
class PeerPressureTowerScript : public AbstractTowerScript {
public:
    void OnAwake() override { onNewTowerE.Subscribe(this, &PeerPressureTowerScript::CheckPeerPressure); }
    void OnInit() override { secondsLeft = startupTime = CustomStat(); }

    void OnStep() override {
        secondsLeft -= engine::Time::Delta();
        if (!HasConverted()) Sign().SetProgress(startupTime - secondsLeft, startupTime);
        if (CassettePlayer::Repeats(tower->IsPlayer)) return;
        if (secondsLeft > 0 || tower->isMerging || !std::exchange(mustLook, false)) return;

        const UnitTower& leader = FindLeader();
        if (leader.PlayerInfoStaticId == tower->PlayerInfoStaticId) return;
        UnitTower* converted = TowerManager::ReplaceTower(*tower, leader.prefabID);
        if (converted == nullptr) return;
        converted->object->AddComponent<PeerPressureTowerScript>();
    }

    void OnBuffsGiven() override {
        if (HasConverted() && Sign().badge == TowerSign::Badge::None) Sign().badge = TowerSign::Badge::Follower;
    }

private:
    bool HasConverted() const { return tower->PlayerInfoStaticId != ItemConstants::PEER_PRESSURE_STATIC_ID; }

    void CheckPeerPressure(UnitTower& other) {
        mustLook |= other.IsPlayer == tower->IsPlayer && other.nodeID != tower->nodeID &&
                    other.prefabID != tower->prefabID &&
                    other.PlayerInfoStaticId != ItemConstants::PEER_PRESSURE_STATIC_ID;
    }

    /// Of cards that are level, the one that got there first.
    const UnitTower& FindLeader() const {
        std::map<int, int> counts;
        const UnitTower* leader = tower;
        int most = 0;
        for (const UnitTower* other : TowerManager::GetActiveTowerList(tower->IsPlayer)) {
            if (other->GetComponent<PeerPressureTowerScript>() != nullptr) continue;
            if (++counts[other->PlayerInfoStaticId] <= most) continue;
            ++most;
            leader = other;
        }
        return *leader;
    }

    float startupTime = 0, secondsLeft = 0;
    bool mustLook = true;
};

static const engine::Registered<PeerPressureTowerScript> registered;

} // namespace TDCore
