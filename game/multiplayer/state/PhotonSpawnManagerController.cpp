#include "game/multiplayer/state/PhotonSpawnManagerController.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/multiplayer/RemoteCalls.h"

using namespace TDCore;

static const engine::Registered<PhotonSpawnManagerController> registeredPhotonSpawnManagerController;

static constexpr double day = 24 * 3600;
static constexpr int maxLives = 1000;

void PhotonSpawnManagerController::Observe() {
    ObserveWaves();
    ObserveLives();
    SpawnManager::Instance()->summoner.Observe(state);
}

void PhotonSpawnManagerController::ObserveWaves() {
    SpawnManager& manager = *SpawnManager::Instance();
    WaveClock& clock = manager.clock;
    BossRounds& bosses = manager.bosses;
    constexpr int maxWaves = SpawnManager::maxWaves;

    state(clock.syncedStartTime, 0., RemoteCalls::RoomTime() + day);
    float paused = clock.totalPauseTimeThisBossWave;
    if (state(paused, 0.f, static_cast<float>(day))) clock.totalPauseTimeThisBossWave = paused;

    std::vector<int> numbers = bosses.SharedNumbers();
    if (state(numbers)) bosses.FollowRounds(numbers);
    int nextBoss = bosses.nextBoss;
    bool isBossDue = bosses.isPvpBossWaveInProgress;
    state(nextBoss);
    if (state(isBossDue) && isBossDue) bosses.FollowToBoss(nextBoss);

    int waveIdx = manager.currentWaveIdx, waveOfRound = bosses.bossRoundWave;
    bool isBossWave = SpawnManager::IsBossWave();
    bool isSpawned = manager.CurrentWave() != nullptr && manager.CurrentWave()->spawned;
    state(isBossWave);
    state(waveOfRound, -1, maxWaves);
    const bool isNewWave = state(waveIdx, -1, maxWaves);
    double outSince = 0; // only set in the first round: later, the guest starts each wave with the master
    if (state.IsFirstRound()) outSince = RemoteCalls::RoomTime() - manager.spawner.SecondsOut();
    state(outSince, 0., RemoteCalls::RoomTime());
    const float secondsOut = outSince > 0 ? static_cast<float>(RemoteCalls::RoomTime() - outSince) : 0;
    if (state(isSpawned) || isNewWave) clock.FollowMaster(waveIdx, isBossWave, isSpawned, secondsOut);
    if (isNewWave) bosses.bossRoundWave = waveOfRound;
    bool isWaiting = clock.IsWaveWaiting(), isBossWaiting = clock.IsBossWaiting();
    state(isWaiting);
    state(isBossWaiting);
    if (isWaiting && !clock.IsWaveWaiting() && manager.currentWaveIdx == waveIdx) clock.SpawnNextWaveRPC(isBossWaiting);
    ObserveClearing(manager.FindWave(waveIdx));
    state(clock.lastBossWaveIdx, 0, maxWaves);
    state(manager.coop.coopBossRound, 0, maxWaves);
}

/// Shares whether each side has cleared the wave. A returning guest removes its creeps, and so marks their wave as
/// cleared too early. If it then became the master, it would miss the real end of the wave.
void PhotonSpawnManagerController::ObserveClearing(Wave* wave) {
    for (const bool isMasters : {true, false}) {
        const bool isPlayer = isMasters == state.IsWriting();
        bool isCleared = wave != nullptr && wave->IsCleared(isPlayer);
        if (state(isCleared) && !isCleared && wave != nullptr) wave->On(isPlayer).cleared = false;
    }
}

void PhotonSpawnManagerController::ObserveLives() {
    for (const bool isMasters : {true, false}) {
        const bool isPlayer = isMasters == state.IsWriting();
        int life = GameControl::GetLife(isPlayer);
        state(life, 0, maxLives);
        if (!state.IsWriting()) GameControl::Instance()->SyncLife(life, isPlayer);
    }
}

void PhotonSpawnManagerController::TakeOver() {
    SpawnManager& manager = *SpawnManager::Instance();
    if (GameControl::IsCoopMode()) manager.coop.TakeOver();
    else manager.bosses.TakeOver();
    manager.summoner.TakeOver();

    // The master learns that a wave has spawned when its own call returns from the server. An outage can lose the call.
    const Wave* wave = manager.CurrentWave();
    if (wave != nullptr && !wave->spawned && !manager.spawner.IsSpawning())
        manager.spawner.SetWaveToSpawnedRPC(wave->waveIdx);
}
