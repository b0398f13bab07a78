/*
 * When the timer runs out, the master picks one active tower of the other board at random, and a
 * remote call applies the effect on both devices.
 */
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// Slows a random tower of the opponent whenever its timer runs out. In co-op, speeds up one of the partner's towers.
class SwampTowerScript : public AbstractTowerScript {
public:
    void OnTimeTriggered() override;

    void ActivateMire(UnitTower& victim) {
        const auto& ids =
            GameControl::IsCoopMode() ? ItemConstants::SWAMP_SPEED_EFFECTS : ItemConstants::SWAMP_SLOW_EFFECTS;
        // The level of this tower selects the effect, not that of the victim. Levels beyond the
        // table use its last entry: with 5 entries, level 7 gives index 4.
        victim.ApplyEffect(Effect_DB::GetPrefab(ids[std::min<std::size_t>(tower->level, std::size(ids) - 1)]));
    }
};

static const RemoteCall<&SwampTowerScript::ActivateMire> activateMire{"ActivateMire", From::Master};

void SwampTowerScript::OnTimeTriggered() {
    const auto others = TowerManager::GetActiveTowerList(!tower->IsPlayer);
    // The draw below needs at least one tower to index.
    if (others.empty() || !RemoteCalls::IsMaster()) return;
    activateMire.ToAll(*this, *others[MatchRandom::Get().Range(0, static_cast<int>(others.size()))]);
}

static const engine::Registered<SwampTowerScript> registeredSwampTowerScript;

} // namespace TDCore
