#include "game/battle/waves/SpawnManager.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/WaveLog.h"
#include "game/battle/waves/paths/PathRerouter.h"
#include "game/battle/waves/paths/Roads.h"

namespace TDCore {

static const engine::Registered<SpawnManager> registeredSpawnManager;

constexpr float secondsAfterClearing = 1;

engine::Event<int> SpawnManager::onReturnToGameWaveE;
engine::Event<> SpawnManager::onReturnToGameUpgradeE;

void SpawnManager::OnCreate() {
    if (!Available()) SceneSingleton::OnCreate();
    else engine::Log::Error("Error, there are multiple instance of SpawnManager in the scene");
}

void SpawnManager::Init(bool isTutorial) {
    if (auto* roads = object->GetComponentInChildren<Roads>())
        roads->Lay(GameControl::IsCoopMode(), GameController::IsPlayerHost());
    Path::Init(engine::SceneManager::FindAll<Path>());
    for (int i = 0; i < std::ssize(waveList); ++i) waveList[i].waveIdx = i;
    bosses.picker.Load();
    if (!isTutorial) StartGame(true);
}

void SpawnManager::StartGame(bool setBoss) {
    if (endlessMode || genWaveOnStart) {
        waveList.clear();
        GenerateUpTo((endlessMode && preGenWaveCount <= 0 ? 2 : preGenWaveCount) - 1);
    }
    leads.Reset();
    tables = WaveTables::Load(SyncedArena(), GameController::IsSpecialEventGame());
    constexpr int openingMusic = 3;
    AudioBridge::PlayGameMusic(openingMusic);
    // The boards take turns at getting their creeps late. A random one begins, so that neither has an advantage.
    spawner.delayPlayerSpawnFirst = MatchRandom::Get().NextDouble() < 0.5;
    if (GameControl::IsCoopMode()) return coop.Start();

    spawnCDType = SpawnCDType::Spawned;
    bosses.Start(setBoss);
    sender.Start();
}

void SpawnManager::OnStep() {
    if (Instance() != this) return;
    PathRerouter::FollowTowers();
    testCreep.Step();
    summoner.Step();
    bosses.merge.Step();
    if (!testCreep.IsTestMode()) clock.Step();
}

// ---------------------------------------------------------------- queries

bool SpawnManager::IsBossWave() {
    const Wave* wave = Available() ? Instance()->CurrentWave() : nullptr;
    return wave != nullptr && wave->isBossWave;
}

float SpawnManager::GetTimeToNextWaveRatio() {
    if (!Available() || Instance()->clock.timeToNextWaveFull == 0) return 0;
    return Instance()->clock.timeToNextWave / Instance()->clock.timeToNextWaveFull;
}

float SpawnManager::GetTimeToNextBoss() {
    return Available() ? Instance()->bosses.timeToNextBoss : BossRounds::noCountdown;
}

int SpawnManager::CountActiveCreeps(bool isPlayer) {
    return static_cast<int>(std::ranges::count(ActiveUnits::GetActiveUnitList(), isPlayer, &Unit::IsPlayer));
}

int SpawnManager::SyncedArena() { return GameController::match.Side(GameController::IsPlayerHost()).arena; }

// ---------------------------------------------------------------- the list

Wave* SpawnManager::FindWave(int waveIdx) {
    return waveIdx >= 0 && waveIdx < std::ssize(waveList) ? &waveList[waveIdx] : nullptr;
}

void SpawnManager::GenerateUpTo(int waveIdx) {
    while (std::ssize(waveList) <= std::min(waveIdx, maxWaves))
        waveList.push_back(generator.Generate(static_cast<int>(waveList.size())));
}

void SpawnManager::GenerateWave() {
    WaveLog("GenerateWave_________________");
    for (int i = currentWaveIdx + 1; i < std::ssize(waveList); ++i) waveList[i] = generator.Generate(i);
}

void SpawnManager::SetCurrentWaveIdx(int waveIdx) {
    if (GameControl::IsCoopMode()) coop.SaveTickets();
    currentWaveIdx = waveIdx;
}

// ---------------------------------------------------------------- creeps that leave play

void SpawnManager::CreepDestroyed(UnitCreep& creep, bool reachDest) {
    if (!Available() || GameControl::IsGameOver()) return;
    Instance()->leads.CheckActiveCreeps();
    Instance()->CountDestroyed(creep, reachDest);
}

void SpawnManager::CountDestroyed(UnitCreep& creep, bool reachDest) {
    if (creep.IsPlayer) onPlayerCreepKilledE(creep);
    onCreepKilledE(creep);
    if (creep.isBoss) bosses.OnBossGone(creep, reachDest);
    if (!reachDest) sender.CreepKilled(creep);

    Wave* wave = FindWave(creep.waveIdx);
    if (wave == nullptr) return;
    --wave->On(creep.IsPlayer).activeUnitCount;
    if (reachDest) wave->On(creep.IsPlayer).clean = false;
    CheckCleared(*wave, creep.IsPlayer);
    clock.SpawnWaitingWave();
}

void SpawnManager::CreepVanished(const UnitCreep& creep) {
    Wave* wave = Available() && Instance()->IsActive() ? Instance()->FindWave(creep.waveIdx) : nullptr;
    if (wave == nullptr) return;
    --wave->On(creep.IsPlayer).activeUnitCount;
    if (GameControl::IsGamePlaying() && !GameController::IsMasterClient())
        Instance()->CheckCleared(*wave, creep.IsPlayer);
}

void SpawnManager::CheckCleared(Wave& wave, bool isPlayer) {
    if (!wave.CheckClear(isPlayer)) return;
    if (wave.IsCleared(isPlayer)) return WaveLog("Error? Wave already cleared?");
    wave.Cleared(isPlayer);
    WaveLog("Wave-{} cleared", wave.waveIdx);

    if (!endlessMode && OnFinalWave()) {
        if (std::ranges::all_of(waveList, [](const Wave& each) { return each.IsCleared(true); }))
            GameControl::EndGame();
    } else if (wave.CheckClearOnBothBoards()) {
        if (spawnCDType == SpawnCDType::None) clock.ReadyToSpawn();
        if (spawnCDType == SpawnCDType::Cleared) SpawnClearedWave(wave);
    }
}

void SpawnManager::SpawnClearedWave(const Wave& wave) {
    if (skippable) clock.ReadyToSpawn();
    if (GameControl::IsPVPMode() && wave.isBossWave) return bosses.EndBossWave();
    if (GameControl::IsCoopMode()) BossRounds::CleanseStunsOfAllTowers();
    clock.StartSpawnCountDown(secondsAfterClearing);
}

void SpawnManager::ClearCleanWaveFlag(int waveIdx, bool isPlayer) {
    if (Wave* wave = Available() ? Instance()->FindWave(waveIdx) : nullptr) wave->On(isPlayer).clean = false;
}

void SpawnManager::DestroyAllCreeps() {
    if (GameController::IsMasterClient()) {
        for (Unit* unit : std::vector(ActiveUnits::GetActiveUnitList())) {
            unit->GetCreep()->giveRscOnDestroy = false;
            unit->Destroyed(true);
        }
    }
    sender.Clear();
}

void SpawnManager::UpdateActiveCreepSkins() {
    for (Unit* unit : ActiveUnits::GetActiveUnitList()) unit->GetCreep()->skin.Update();
}

// ---------------------------------------------------------------- returning

void SpawnManager::SyncWaveListAfterReconnection(int maxId) {
    if (OnFinalWave()) GenerateUpTo(maxId); // only adds waves, because the existing ones keep the count of their creeps
}

void SpawnManager::SyncCurrentWaveAfterReconnection(int newCurrentWaveIdx) {
    SetCurrentWaveIdx(std::clamp(newCurrentWaveIdx, -1, maxWaves));
    if (endlessMode) GenerateWave(); // this device may have cleared the later waves while it was alone
    if (endlessMode) GenerateUpTo(currentWaveIdx + 1);
    onNewWaveE(currentWaveIdx + 1);
}

void SpawnManager::ReturnToGame() {
    onReturnToGameWaveE(std::max(currentWaveIdx + 1, 1));
    onReturnToGameUpgradeE();
}

void SpawnManager::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("endlessMode", endlessMode)("genWaveOnStart", genWaveOnStart)("preGenWaveCount", preGenWaveCount);
    f("skippable", skippable)("spawnCDType", spawnCDType)("generator", generator)("waveList", waveList);
    clock.Describe(f);
    spawner.Describe(f);
    bosses.Describe(f);
    coop.Describe(f);
}

} // namespace TDCore
