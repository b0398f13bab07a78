#pragma once

#include "game/battle/fight/Stepped.h"
#include "game/battle/match/TutorialStep.h"
#include "game/battle/waves/LeadTracker.h"
#include "game/battle/waves/SpawnGenerator.h"
#include "game/battle/waves/WaveTables.h"
#include "game/battle/waves/bosses/BossRounds.h"
#include "game/battle/waves/spawning/CoopWaves.h"
#include "game/battle/waves/spawning/CreepFactory.h"
#include "game/battle/waves/spawning/CreepSender.h"
#include "game/battle/waves/spawning/CreepSummoner.h"
#include "game/battle/waves/spawning/TestCreep.h"
#include "game/battle/waves/spawning/WaveClock.h"
#include "game/battle/waves/spawning/WaveSpawner.h"
#include "game/core/singletons/SceneSingleton.h"

#include <deque>

namespace TDCore {

/// When the countdown to the next wave begins.
enum class SpawnCDType {
    Spawned, ///< The countdown begins when a wave starts.
    Cleared, ///< The countdown begins after a wave is cleared on both boards.
    None,    ///< There is no countdown: the next wave has to be requested.
};

/// Manages the waves of a match. It contains their list and counts each wave's creeps, and its parts do the rest. Both
/// devices of a match have one, but only the master decides when waves start and creeps come.
class SpawnManager : public SceneSingleton<SpawnManager, Stepped> {
public:
    SpawnManager() : SceneSingleton(StepOrder::WaveClock) {}

    /// No match has this many waves. A higher wave index from the other device is invalid.
    static constexpr int maxWaves = 10'000;

    /// If true, more waves are generated whenever they are needed.
    bool endlessMode = true;
    /// If neither this nor `endlessMode` is true, the list of waves comes from the scene.
    bool genWaveOnStart = false;
    int preGenWaveCount = 200;
    bool skippable = true; ///< Whether the next wave can be requested early.
    SpawnCDType spawnCDType = SpawnCDType::Spawned;

    SpawnGenerator generator;
    WaveTables tables;
    std::deque<Wave> waveList; ///< A wave's index is its position here.
    int currentWaveIdx = -1;   ///< The index of the wave that began last.

    WaveClock clock{*this};
    WaveSpawner spawner{*this};
    CreepFactory factory;
    CreepSender sender{*this};
    CreepSummoner summoner{*this};
    BossRounds bosses{*this};
    CoopWaves coop{*this};
    TestCreep testCreep{*this};
    LeadTracker leads;

    /// Values that tutorials and lessons change.
    struct Tutorial {
        TutorialStep step = TutorialStep::None;
        bool isPaused = false;
        bool opponentDisabled = false; ///< If true, the other side's board gets no waves.
        int ticketOverride = -1;       ///< If above 0, the least number of tickets that a co-op match earns.
    } tutorial;

    /// Sets up the roads. Also starts the waves, except in a tutorial, which starts them later.
    void Init(bool isTutorial);
    /// Starts the waves. Without `setBoss`, a duel has no boss, and its first wave comes immediately.
    void StartGame(bool setBoss);

    // ---------------------------------------------------------------- queries, which also work without a match
    /// Returns -1 before the first wave, and 0 without a match.
    static int GetCurrentWaveIndex() { return Available() ? Instance()->currentWaveIdx : 0; }
    static int GetTotalWaveCount() { return Available() ? static_cast<int>(Instance()->waveList.size()) : 0; }
    static bool IsEndlessMode() { return Available() && Instance()->endlessMode; }
    static bool OnFinalWave() { return GetCurrentWaveIndex() >= GetTotalWaveCount() - 1; }
    static bool IsBossWave();
    static float GetTimeToNextWave() { return Available() ? Instance()->clock.timeToNextWave : 0; }
    static float GetTimeToNextWaveRatio();
    /// Returns the number of the current boss round, starting at 0, or -1 before the first one.
    static int GetBossRound() { return Available() ? Instance()->bosses.bossRound : -1; }
    /// Returns infinity while no countdown is running.
    static float GetTimeToNextBoss();
    static bool IsCountdownToBossActive() { return Available() && Instance()->bosses.IsCountingDown(); }
    static int CountActiveCreeps(bool isPlayer);
    /// Returns the arena that determines waves and bosses. Both devices use the arena of the player whose device was
    /// the first master.
    static int SyncedArena();

    // ---------------------------------------------------------------- the list
    /// Returns nullptr if the list has no such wave.
    Wave* FindWave(int waveIdx);
    Wave* CurrentWave() { return FindWave(currentWaveIdx); }
    /// Generates waves until the list contains this index.
    void GenerateUpTo(int waveIdx);
    /// Regenerates all waves that haven't begun.
    void GenerateWave();
    /// In co-op, this also saves the tickets for the waves so far.
    void SetCurrentWaveIdx(int waveIdx);

    // ---------------------------------------------------------------- creeps and cleared waves
    static void CreepDestroyed(UnitCreep& creep, bool reachDest);
    /// Called when a creep disappears and this device hasn't seen it die or reach its exit.
    static void CreepVanished(const UnitCreep& creep);
    static void ClearCleanWaveFlag(int waveIdx, bool isPlayer);
    /// If this side has cleared the wave, pays the side. This can also start the next countdown, or end the match.
    void CheckCleared(Wave& wave, bool isPlayer);
    /// Starts the next countdown or boss round after a wave has been cleared on both boards.
    void SpawnClearedWave(const Wave& wave);
    /// On the master, kills all creeps without a reward. Also drops those that wait to cross to the other board.
    void DestroyAllCreeps();
    /// Call this when the setting for creeps' skins has changed.
    void UpdateActiveCreepSkins();

    // ---------------------------------------------------------------- the portals at the start of the roads
    bool IsPortalOpen(bool isPlayer) const { return portalOpen[isPlayer]; }
    void TogglePortal(bool isPlayer, bool open) { portalOpen[isPlayer] = open; }

    // ---------------------------------------------------------------- returning to a match
    // Call these in this order. The first takes the index of the last wave in the other device's list, the second takes
    // the index of the other device's current wave.
    void SyncWaveListAfterReconnection(int maxId);
    void SyncCurrentWaveAfterReconnection(int newCurrentWaveIdx);
    /// Called when the player returns to the match. Makes the HUD show the current wave.
    void ReturnToGame();
    static engine::Event<int /*wave number*/> onReturnToGameWaveE;
    static engine::Event<> onReturnToGameUpgradeE;

    void OnCreate() override;
    void OnStep() override;
    void Describe(engine::Fields& f) override;

private:
    void CountDestroyed(UnitCreep& creep, bool reachDest);

    bool portalOpen[2] = {true, true};
};

} // namespace TDCore
