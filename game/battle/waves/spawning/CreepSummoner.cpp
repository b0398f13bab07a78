#include "game/battle/waves/spawning/CreepSummoner.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/multiplayer/state/SharedState.h"

namespace TDCore {
namespace {

// Used in a wave without base creeps, which otherwise determine these values.
constexpr float fallbackHP = 100, fallbackSpeed = 0.89f;

// Limits for values in the master's messages.
constexpr std::size_t maxTold = 200;
constexpr float highestFactor = 1e4f;

} // namespace

void CreepSummoner::SummonConjurerCreep(int prefabID, bool isPlayer, float hpMul) {
    if (!SpawnManager::Available() || GameControl::IsGameOver() || !GameController::IsMasterClient()) return;
    if (Creep_DB::GetPrefab(prefabID) != nullptr) SpawnManager::Instance()->summoner.Enqueue(prefabID, isPlayer, hpMul);
}

void CreepSummoner::Enqueue(int prefabID, bool isPlayer, float hpMul) {
    std::optional<Pack> pack = Prepare(prefabID, isPlayer, hpMul);
    if (!pack) return;
    conjurerSummonQueue.push_back(*pack);
    pack->isPlayer = isPlayer;
    if (GameControl::IsCoopMode()) conjurerSummonQueue.push_back(*pack);
}

std::optional<CreepSummoner::Pack> CreepSummoner::Prepare(int prefabID, bool callerIsPlayer, float hpMul) {
    // The base creeps in the last wave without a boss determine the creep's values.
    Wave* wave = manager.FindWave(std::max(manager.currentWaveIdx, 0));
    if (wave == nullptr) return std::nullopt;
    for (int i = wave->waveIdx - 1; wave->isBossWave && i >= 0; --i)
        if (!manager.waveList[i].isBossWave) wave = &manager.waveList[i];

    auto& subWaves = wave->subWaveList;
    const auto base = std::ranges::find_if(
        subWaves, [](const SubWave& each) { return each.prefab && each.prefab->prefabID == UnitCreep::baseCreepID; });
    const int subWaveIdx = static_cast<int>(base - subWaves.begin());
    if (base == subWaves.end())
        subWaves.push_back({.path = Path::OfSide(callerIsPlayer), .HP = hpMul * fallbackHP, .speed = fallbackSpeed});

    return Pack{prefabID, wave->waveIdx, subWaveIdx, !callerIsPlayer, hpMul};
}

void CreepSummoner::Observe(SharedState& state) {
    // Three values for each creep: its kind, whether it comes on the master's side, and the factor for its hit points.
    std::vector<float> list;
    for (const Pack& pack : conjurerSummonQueue)
        list.insert(list.end(), {static_cast<float>(pack.prefabID), pack.isPlayer ? 1.f : 0.f, pack.hpMul});
    if (!state(list)) return;
    conjurerSummonQueue.clear(); // left over from when this device was the master
    told.clear();
    for (std::size_t i = 0; i + 2 < list.size() && told.size() < maxTold; i += 3) {
        const Pack pack{.prefabID = Rounding::ToInt(list[i]), .isPlayer = list[i + 1] == 0, .hpMul = list[i + 2]};
        if (Creep_DB::GetPrefab(pack.prefabID) != nullptr && pack.hpMul > 0 && pack.hpMul <= highestFactor)
            told.push_back(pack);
    }
}

void CreepSummoner::TakeOver() {
    for (const Pack& waiting : std::exchange(told, {}))
        if (const auto pack = Prepare(waiting.prefabID, !waiting.isPlayer, waiting.hpMul))
            conjurerSummonQueue.push_back(*pack);
}

void CreepSummoner::Step() {
    if (conjurerSummonQueue.empty() || !GameControl::IsGamePlaying() || !GameController::IsMasterClient()) return;
    // If the creep came now, this device would wait for its death before it begins the wave that it has called, while
    // the guest begins the wave immediately.
    if (GameControl::IsCoopMode() && manager.clock.IsCallUnderWay()) return;
    const Wave* next = manager.FindWave(manager.currentWaveIdx + 1);
    if (SpawnManager::IsBossWave() || (next != nullptr && next->isBossWave)) return;

    const Pack pack = conjurerSummonQueue.front();
    conjurerSummonQueue.pop_front();
    const SubWave& subWave = manager.waveList.at(pack.waveIdx).subWaveList.at(pack.subWaveIdx);
    if (Path* path = Path::OfSide(pack.isPlayer))
        manager.factory.SpawnUnit(*Creep_DB::GetPrefab(pack.prefabID), pack.waveIdx, *path, &subWave, pack.hpMul);
}

} // namespace TDCore
