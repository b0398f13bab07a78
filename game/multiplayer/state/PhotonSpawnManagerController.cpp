#include "game/multiplayer/state/PhotonSpawnManagerController.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/multiplayer/RemoteCalls.h"

using namespace TDCore;

static const engine::Registered<PhotonSpawnManagerController> registered;

static constexpr double day = 24 * 3600;
static constexpr int mostLives = 1000;

void PhotonSpawnManagerController::Observe() {
    ObserveWaves();
    ObserveLives();
}

void PhotonSpawnManagerController::ObserveWaves() {
    SpawnManager& manager = *SpawnManager::Instance();
    WaveClock& clock = manager.clock;
    BossRounds& bosses = manager.bosses;
    constexpr int mostWaves = SpawnManager::mostWaves;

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
    state(isBossWave);
    state(waveOfRound, -1, mostWaves);
    if (state(waveIdx, -1, mostWaves)) {
        clock.FollowMaster(waveIdx, isBossWave);
        bosses.bossRoundWave = waveOfRound;
    }
    state(clock.lastBossWaveIdx, 0, mostWaves);
    int coopBossRound = manager.coop.coopBossRound;
    if (state(coopBossRound, 0, mostWaves)) manager.coop.coopBossRound = coopBossRound;
}

void PhotonSpawnManagerController::ObserveLives() {
    for (const bool isMasters : {true, false}) {
        const bool isPlayer = isMasters == state.IsWriting();
        int life = GameControl::GetLife(isPlayer);
        if (state(life, 0, mostLives)) GameControl::Instance()->SyncLife(life, isPlayer);
    }
}

void PhotonSpawnManagerController::TakeOver() {
    SpawnManager& manager = *SpawnManager::Instance();
    if (GameControl::IsCoopMode()) manager.coop.TakeOver();
    else manager.bosses.TakeOver();
}
