/*
 * Looks for the leading card once the timer has run out and `mustLook` is set, which tower events
 * do. The flag starts as true, so the first look needs no event. Converting replaces the whole
 * tower, so the script is added to the new one to go on following.
 */
#include "game/battle/board/scripts/cards/PeerPressureTowerScript.h"

#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/TDCore.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/recordings/CassettePlayer.h"

#include <map>

namespace TDCore {

static const engine::Registered<PeerPressureTowerScript> registeredPeerPressureTowerScript;

void PeerPressureTowerScript::OnAwake() { onNewTowerE.Subscribe(this, &PeerPressureTowerScript::CheckPeerPressure); }

void PeerPressureTowerScript::OnStep() {
    secondsLeft -= engine::Time::Delta();
    if (!HasConverted()) Sign().SetProgress(startupTime - secondsLeft, startupTime);
    if (CassettePlayer::IsReplaying(tower->IsPlayer) || !RemoteCalls::IsMaster()) return;
    // The flag is tested last, so that it isn't used up while the tower still waits or merges.
    if (secondsLeft > 0 || tower->isMerging || !std::exchange(mustLook, false)) return;
    const UnitTower& leader = FindLeader();
    // Without any other card to follow, the leader is this tower itself, and nothing happens.
    if (leader.PlayerInfoStaticId == tower->PlayerInfoStaticId) return;
    UnitTower* converted = TowerManager::ReplaceTower(*tower, leader.prefabID);
    if (converted == nullptr) return;
    converted->object->AddComponent<PeerPressureTowerScript>();
}

void PeerPressureTowerScript::OnBuffsGiven() {
    if (HasConverted() && Sign().badge == TowerSign::Badge::None) Sign().badge = TowerSign::Badge::Follower;
}

bool PeerPressureTowerScript::HasConverted() const {
    return tower->PlayerInfoStaticId != ItemConstants::PEER_PRESSURE_STATIC_ID;
}

void PeerPressureTowerScript::CheckPeerPressure(UnitTower& other) {
    mustLook |= other.IsPlayer == tower->IsPlayer && other.nodeID != tower->nodeID &&
                other.prefabID != tower->prefabID && other.PlayerInfoStaticId != ItemConstants::PEER_PRESSURE_STATIC_ID;
}

const UnitTower& PeerPressureTowerScript::FindLeader() const {
    std::map<int, int> counts;
    const UnitTower* leader = tower;
    int most = 0;
    for (const UnitTower* other : TowerManager::GetActiveTowerList(tower->IsPlayer)) {
        if (other->GetComponent<PeerPressureTowerScript>() != nullptr) continue;
        // Counts rise by one, so a card that passes `most` does so by exactly one. With cards A,
        // B, B, A in the list, A leads at 1, B takes over at 2, and the second A only ties.
        if (++counts[other->PlayerInfoStaticId] <= most) continue;
        ++most;
        leader = other;
    }
    return *leader;
}

} // namespace TDCore
