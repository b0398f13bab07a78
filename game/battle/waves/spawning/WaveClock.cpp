/*
 * Counts down to the next wave and begins it. `Step` updates the countdown, and on the master it
 * calls the wave once it is due. The call arrives in `SpawnNextWaveRPC`, which either begins the
 * wave or leaves it waiting until `SpawnWaitingWave` tries again. `BeginNextWave` moves the wave
 * index, prepares the wave, starts the next countdown and hands the wave to the spawner. A guest
 * that has fallen behind catches up through `FollowMaster`, which uses the same `BeginNextWave`.
 */
#include "game/battle/waves/spawning/WaveClock.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/WaveLog.h"
#include "game/core/NbGameManager.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {
namespace {

void OnNextWave(bool setBossWave) { SpawnManager::Instance()->clock.SpawnNextWaveRPC(setBossWave); }
const RemoteCall<&OnNextWave> spawnNextWave{"SpawnNextWaveRPC", From::Master};

constexpr TutorialStep stepsThatHoldTheClock[] = {
    TutorialStep::InitManagers,           TutorialStep::AIBuiltTowers,          TutorialStep::FirstUserTowerBuilt,
    TutorialStep::ExplainingMergingTower, TutorialStep::ExplainingTowerUpgrade, TutorialStep::ExplainingGoal,
    TutorialStep::HammerMessage,          TutorialStep::BuildDisabled,          TutorialStep::NotEnoughTowers};

} // namespace

// ---------------------------------------------------------------- counting down

bool WaveClock::Runs() const {
    if (manager.spawnCDType == SpawnCDType::None || !GameControl::IsReady() || GameControl::IsGameOver()) return false;
    return !GameController::IsMultiplayerGame() ||
           GameControl::Instance()->inGameNetworkState == InGameNetworkState::ConnectedAndReady;
}

bool WaveClock::IsHeldByTutorial() const {
    return GameController::IsTutorialGame() &&
           (manager.tutorial.isPaused || std::ranges::count(stepsThatHoldTheClock, manager.tutorial.step) > 0);
}

void WaveClock::Step() {
    if (!Runs()) return;
    // The step in which the countdown reaches 0 gets past this check and can call the wave. Later
    // steps stop here until a new countdown starts, so the call isn't repeated.
    if (!(timeToNextWave > 0)) {
        if (GameControl::IsCoopMode()) manager.coop.WatchForStuckWave();
        return;
    }
    if (GameController::IsMultiplayerGame() && RemoteCalls::RoomTime() < syncedStartTime) return;
    if (IsHeldByTutorial()) return;

    CountDown();
    if (GameControl::IsPVPMode()) manager.bosses.CountDown();
    else manager.coop.ReportStuckBoss();
    if (GameController::IsMasterClient() && ShouldSpawnNextWave()) CallNextWave(false);

    if (manager.bosses.bossRound != 0) return;
    if (const UnitCreep* leader = ActiveUnits::GetFurthestCreep(false, false))
        ClosestOppCreepDist = std::min(ClosestOppCreepDist, leader->GetDistToEnd());
}

float WaveClock::SecondsUntil(double afterStart) const {
    // The room's time can be a large number. As a float, it would lose fractions of a second before the subtraction.
    return static_cast<float>(syncedStartTime - RemoteCalls::RoomTime() + totalPauseTimeThisBossWave + afterStart);
}

void WaveClock::CountDown() {
    if (!GameController::IsMultiplayerGame()) {
        timeToNextWave -= TimeToNextWaveDelta();
        return;
    }
    double before = 0;
    if (GameControl::IsCoopMode()) before = timeToNextWaveFull;
    else
        for (int i = std::max(lastBossWaveIdx, 0); i < manager.currentWaveIdx; ++i)
            if (const Wave* wave = manager.FindWave(i)) before += wave->timeToNextWave;
    timeToNextWave = SecondsUntil(before + timeToNextWaveFull);
}

float WaveClock::TimeToNextWaveDelta() {
    const float seconds = engine::Time::Delta();
    if (GameControl::IsCoopMode()) return seconds;
    const auto holdsCreeps = [](bool isPlayer) {
        const auto& creeps = ActiveUnits::GetActiveUnitList();
        return std::ranges::find(creeps, isPlayer, &Unit::IsPlayer) != creeps.end();
    };
    if (holdsCreeps(true) && holdsCreeps(false)) {
        currentWaveSpeedFactor = initialWaveSpeedFactor;
        return seconds;
    }
    // The factor grows for as long as a board is empty. From 1, with an acceleration of 0.1, it
    // reaches 1.5 after 5 seconds, and a step of 0.02 seconds then counts as 0.03.
    currentWaveSpeedFactor +=
        (useFirebaseWaveAccel ? NbGameManager::settings.waveAccel : waveSpeedFactorAccel) * seconds;
    return seconds * currentWaveSpeedFactor;
}

bool WaveClock::ShouldSpawnNextWave() {
    const BossRounds& bosses = manager.bosses;
    const PvPWaveData* next = manager.currentWaveIdx >= 0 ? manager.tables.PvPRow(manager.currentWaveIdx + 1) : nullptr;
    // If the boss comes within the next wave's `waveTime`, the countdown ends now. With a
    // `waveTime` of 20 and a boss due in 18 seconds, the wave is due in this same call, unless a
    // boss wave is in progress.
    if (next != nullptr && bosses.IsCountingDown() && bosses.timeToNextBoss <= static_cast<float>(next->waveTime))
        SetTimeToNextWave(-0.1f);
    if (bosses.isPvpBossWaveInProgress) return false;
    const bool startsEarly = mustStartEarly && !manager.spawner.IsSpawning();
    // Reset here because the countdown may still be above 0, and the next step would otherwise
    // call another wave.
    if (startsEarly) mustStartEarly = false;
    return startsEarly || timeToNextWave <= 0;
}

void WaveClock::StartSpawnCountDown(float seconds) {
    SetTimeToNextWave(seconds);
    onSpawnCountDownE();
}

// ---------------------------------------------------------------- starting a wave

void WaveClock::ReadyToSpawn() {
    readyToSpawn = true;
    onEnableSpawnE();
}

void WaveClock::Spawn() {
    if (GameControl::IsGameOver() || !readyToSpawn || manager.tutorial.isPaused) return;
    // Without countdowns, the board has to be empty first. Before the game has started, neither
    // condition matters.
    const bool may =
        manager.spawnCDType == SpawnCDType::None ? ActiveUnits::GetActiveUnitList().empty() : manager.skippable;
    if (may || !GameControl::HasGameStarted()) CallNextWave(false);
}

void WaveClock::CallNextWave(bool asBossWave) { spawnNextWave.ToAllViaServer(asBossWave); }

void WaveClock::SpawnNextWaveRPC(bool setBossWave) {
    if (GameControl::IsGameOver()) return;
    const bool creepsRemain = GameControl::IsCoopMode() && !ActiveUnits::GetActiveUnitList().empty();
    // A boss mark is kept until the wave begins, even if `SpawnWaitingWave` passes false in the
    // meantime.
    waitingForBoss |= setBossWave;
    waitingToSpawn = manager.spawner.IsSpawning() || creepsRemain;
    if (!waitingToSpawn) BeginNextWave();
}

void WaveClock::BeginNextWave(float secondsOut) {
    if (!GameControl::HasGameStarted()) GameControl::StartGame();
    const bool isBossWave = std::exchange(waitingForBoss, false);

    readyToSpawn = mustStartEarly = false;
    // Ends the old countdown. A new one only starts below, so the final wave leaves none running.
    SetTimeToNextWave(-1);
    manager.SetCurrentWaveIdx(manager.currentWaveIdx + 1);
    if (GameControl::IsPVPMode()) ++manager.bosses.bossRoundWave;
    else manager.coop.WaveBegins();

    if (manager.endlessMode) {
        // Generates one wave more than needed now, so that code which looks ahead finds the next
        // one.
        manager.GenerateUpTo(manager.currentWaveIdx + 1);
        // This has to happen before the countdown below reads `timeToNextWave`.
        if (GameControl::IsPVPMode()) SetUpDuelWave();
        else manager.coop.SetUpWave(*manager.CurrentWave());
    }
    if (!manager.waveList.empty()) {
        // Past the end of the list, the last wave is used again.
        Wave& wave = manager.CurrentWave() != nullptr ? *manager.CurrentWave() : manager.waveList.back();
        wave.isBossWave |= isBossWave;
        WaveLog("Start Wave : {}", wave.waveIdx);
        if (manager.spawnCDType == SpawnCDType::Spawned && !SpawnManager::OnFinalWave())
            StartSpawnCountDown(wave.timeToNextWave);
        manager.spawner.Start(wave, secondsOut);
    }
    onNewWaveE(manager.currentWaveIdx + 1);
}

void WaveClock::SetUpDuelWave() {
    const PvPWaveData* row = manager.tables.PvPRow(manager.currentWaveIdx);
    manager.CurrentWave()->timeToNextWave =
        row != nullptr ? static_cast<float>(row->waveLength) : ForRound(waveIntervalList, manager.bosses.bossRound);
}

void WaveClock::SpawnWaitingWave() {
    if (waitingToSpawn) SpawnNextWaveRPC(false);
}

// ---------------------------------------------------------------- two players

void WaveClock::Rebase() {
    // At a room time of 100, the countdowns start at 108. Earlier pauses belong to the old start,
    // so their sum is cleared too.
    syncedStartTime = RemoteCalls::RoomTime() + syncLead;
    totalPauseTimeThisBossWave = 0;
}

void WaveClock::MultiplayerGamePaused(bool paused) {
    const double now = engine::Time::Real();
    // A repeated pause keeps the first time: paused at 40, again at 42 and resumed at 45 adds 5
    // seconds. Resuming without a pause adds nothing.
    if (paused && !pausedSince) pausedSince = now;
    if (paused || !pausedSince) return;
    totalPauseTimeThisBossWave += static_cast<float>(now - *pausedSince);
    pausedSince.reset();
}

void WaveClock::FollowMaster(int waveIdx, bool isBossWave, bool isSpawned, float secondsOut) {
    const auto leaveToMaster = [this](int index) {
        if (Wave* wave = manager.FindWave(index)) wave->spawned = wave->spawnedElsewhere = true;
    };
    constexpr int maxAtOnce = 500;
    // A guest at wave 2 that follows the master to wave 5 begins 3, 4 and 5 in turn. Waves 2 to 4
    // are marked as spawned elsewhere, and so is 5 if `isSpawned` is set. The marks are set before
    // a wave begins. The limit bounds the work for a very high index.
    for (int left = maxAtOnce; left > 0 && manager.currentWaveIdx < waveIdx; --left) {
        const bool isLast = manager.currentWaveIdx + 1 == waveIdx;
        leaveToMaster(manager.currentWaveIdx);
        if (!isLast || isSpawned) leaveToMaster(manager.currentWaveIdx + 1);
        waitingToSpawn = false;
        waitingForBoss = isBossWave && isLast;
        BeginNextWave(isLast ? secondsOut : 0);
    }
    // Also covers a guest that was already at this wave, for which the loop doesn't run.
    if (isSpawned) leaveToMaster(waveIdx);
}

void WaveClock::Describe(engine::Fields& f) {
    f("waveIntervalList", waveIntervalList)("useFirebaseWaveAccel", useFirebaseWaveAccel);
    f("initialWaveSpeedFactor", initialWaveSpeedFactor)("waveSpeedFactorAccel", waveSpeedFactorAccel);
}

} // namespace TDCore
