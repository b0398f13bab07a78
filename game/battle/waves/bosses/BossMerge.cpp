/*
 * Runs the seconds between the call for a boss and its arrival. `Begin` takes the merging creeps
 * out of play and sums their hit points per side; `Step` then moves them to their portals and
 * destroys them when the time is up. The sums stay available afterwards, until the next `Begin`.
 */
#include "game/battle/waves/bosses/BossMerge.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"

namespace TDCore {

void BossMerge::Begin() {
    manager.sender.Clear();
    drifting.clear();
    for (const bool isPlayer : {false, true}) {
        manager.TogglePortal(isPlayer, false);
        merged[isPlayer] = 0;
    }
    // Walks over a copy of the list, because `ActiveUnits::Remove` takes creeps out of the
    // original during the loop.
    for (Unit* unit : std::vector(ActiveUnits::GetActiveUnitList())) {
        UnitCreep& creep = *unit->GetCreep();
        const Path* road = Path::OfSide(creep.IsPlayer);
        if (creep.isBoss || !creep.shouldDeleteBeforeBossWave || road == nullptr) continue;
        ActiveUnits::Remove(creep);
        creep.giveRscOnDestroy = false;
        creep.isMergingIntoBoss = true;
        merged[creep.IsPlayer] += creep.hp;
        drifting.push_back({&creep, creep.instanceID, creep.GetPos(), road->GetSpawnPoint()});
    }

    CassetteRecorder::RecordAction("Preboss HP:" + std::to_string(Rounding::HalfToEvenInt(merged[true])));
    forOpponentsBoss = merged[false];
    // In a replay, the recorded number replaces the counted sum for the opponent's boss. The
    // player's own boss still uses the sum counted here.
    if (const std::optional<int> recorded = CassettePlayer::TakePrebossHP())
        forOpponentsBoss = static_cast<float>(*recorded);
    bossHP = manager.bosses.NextBossHP();
    elapsed = 0;
    running = true;
}

void BossMerge::Step() {
    if (!running || GameControl::IsGameOver()) return;
    elapsed += engine::Time::Delta();
    // Half a step of tolerance absorbs rounding errors: with steps of 0.1 seconds, a sum of 2.9999
    // already ends the merge instead of adding one more step.
    running = elapsed < seconds - engine::Time::Delta() / 2;
    for (const Drifting& each : drifting) {
        if (!each.creep || each.creep->instanceID != each.instanceID || each.creep->IsDestroyed()) continue;
        each.creep->Transform().SetPosition(glm::mix(each.from, each.to, Progress()));
        if (!running) each.creep->Destroyed(true);
    }
}

} // namespace TDCore
