#include "game/battle/waves/spawning/CreepSummoner.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/waves/SpawnManager.h"

namespace TDCore {
namespace {

// In a wave without base creeps to take after.
constexpr float fallbackHP = 100, fallbackSpeed = 0.89f;

} // namespace

void CreepSummoner::SummonConjurerCreep(int prefabID, bool isPlayer, float hpMul) {
    if (!SpawnManager::Available() || GameControl::IsGameOver() || !GameController::IsMasterClient()) return;
    if (Creep_DB::GetPrefab(prefabID) != nullptr) SpawnManager::Instance()->summoner.Enqueue(prefabID, isPlayer, hpMul);
}

void CreepSummoner::Enqueue(int prefabID, bool isPlayer, float hpMul) {
    // It takes after the base creeps of the last wave that had no boss.
    Wave* wave = manager.FindWave(std::max(manager.currentWaveIdx, 0));
    if (wave == nullptr) return;
    for (int i = wave->waveIdx - 1; wave->isBossWave && i >= 0; --i)
        if (!manager.waveList[i].isBossWave) wave = &manager.waveList[i];

    auto& subWaves = wave->subWaveList;
    const auto base = std::ranges::find_if(
        subWaves, [](const SubWave& each) { return each.prefab && each.prefab->prefabID == UnitCreep::baseCreepID; });
    const int subWaveIdx = static_cast<int>(base - subWaves.begin());
    if (base == subWaves.end())
        subWaves.push_back({.path = Path::OfSide(isPlayer), .HP = hpMul * fallbackHP, .speed = fallbackSpeed});

    conjurerSummonQueue.push_back({prefabID, wave->waveIdx, subWaveIdx, !isPlayer, hpMul});
    if (GameControl::IsCoopMode())
        conjurerSummonQueue.push_back({prefabID, wave->waveIdx, subWaveIdx, isPlayer, hpMul});
}

void CreepSummoner::Step() {
    if (conjurerSummonQueue.empty() || !GameControl::IsGamePlaying() || !GameController::IsMasterClient()) return;
    const Wave* next = manager.FindWave(manager.currentWaveIdx + 1);
    if (SpawnManager::IsBossWave() || (next != nullptr && next->isBossWave)) return;

    const Pack pack = conjurerSummonQueue.front();
    conjurerSummonQueue.pop_front();
    const SubWave& subWave = manager.waveList.at(pack.waveIdx).subWaveList.at(pack.subWaveIdx);
    if (Path* path = Path::OfSide(pack.isPlayer))
        manager.factory.SpawnUnit(*Creep_DB::GetPrefab(pack.prefabID), pack.waveIdx, *path, &subWave, pack.hpMul);
}

} // namespace TDCore
