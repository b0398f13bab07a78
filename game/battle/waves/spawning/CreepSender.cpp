/*
 * Counts the base creeps killed on either side of a duel and sends them across one by one.
 * `CreepKilled` raises the counts, and the routine begun by `Start` lowers them again, by at most
 * one per side in each round, until the game is over.
 */
#include "game/battle/waves/spawning/CreepSender.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

void CreepSender::Start() {
    Clear();
    sending.Stop();
    sending = manager.StartRoutine(QueueToSendUnitToOpponent());
}

void CreepSender::CreepKilled(const UnitCreep& creep) {
    if (GameControl::IsPVPMode() && creep.prefabID == UnitCreep::baseCreepID && !manager.bosses.isPvpBossWaveInProgress)
        ++waiting[creep.IsPlayer];
}

engine::Routine CreepSender::QueueToSendUnitToOpponent() {
    while (true) {
        const PvPWaveData* row = manager.tables.PvPRow(manager.currentWaveIdx);
        // The row is looked up again in each round, so the delay follows the running wave. It
        // lasts at least one fixed step, even if the row says 0.
        co_await engine::StepSeconds(
            std::max(row != nullptr ? row->sendCreepDelay : defaultDelay, engine::Time::FixedStep()));
        if (GameControl::IsGameOver()) co_return;
        if (!manager.tutorial.opponentDisabled) SendUnitToOpponent(true);
        SendUnitToOpponent(false);
    }
}

void CreepSender::SendUnitToOpponent(bool fromPlayer) {
    if (waiting[fromPlayer] == 0) return;
    // Lowered before the checks below, so a creep that can't cross now is dropped and doesn't wait
    // for a later wave.
    --waiting[fromPlayer];
    const auto isBase = [](const SubWave& subWave) {
        return subWave.prefab && subWave.prefab->prefabID == UnitCreep::baseCreepID;
    };
    const Wave* wave = manager.CurrentWave();
    Path* path = Path::OfSide(!fromPlayer);
    if (manager.testCreep.IsTestMode() || wave == nullptr || path == nullptr) return;
    // Creeps only cross in waves that begin with base creeps.
    if (wave->subWaveList.empty() || !isBase(wave->subWaveList.front())) return;

    const auto& subWaves = wave->subWaveList;
    // The values come from the receiving side's base creeps. Without such a sub-wave, the kind's
    // own values apply.
    const auto there =
        std::ranges::find_if(subWaves, [&](const SubWave& each) { return each.path == path && isBase(each); });
    manager.factory.SpawnUnit(*subWaves.front().prefab.Get(), wave->waveIdx, *path,
                              there != subWaves.end() ? &*there : nullptr);
}

} // namespace TDCore
