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
    Spawned, ///< With the start of a wave.
    Cleared, ///< When a wave is cleared on both boards.
    None,    ///< Never: somebody asks for the next one.
};

/// The waves of a match. It keeps their list and the count of each one's creeps; its parts do the rest. Both devices
/// of a match run one, but only the master's starts waves and makes creeps.
class SpawnManager : public SceneSingleton<SpawnManager, Stepped> {
public:
    SpawnManager() : SceneSingleton(StepOrder::WaveClock) {}

    /// No match lasts so long: an index beyond it, from the other device, is a lie.
    static constexpr int maxWaves = 10'000;

    bool endlessMode = true;     ///< The list grows as it is needed, and tables and rounds shape each wave.
    bool genWaveOnStart = false; ///< A list that ends is generated too, in place of the scene's.
    int preGenWaveCount = 200;
    bool skippable = true; ///< The next wave may be asked for before its time.
    SpawnCDType spawnCDType = SpawnCDType::Spawned;

    SpawnGenerator generator;
    WaveTables tables;
    std::deque<Wave> waveList; ///< A wave's index is its place here.
    int currentWaveIdx = -1;   ///< The one that began last.

    WaveClock clock{*this};
    WaveSpawner spawner{*this};
    CreepFactory factory;
    CreepSender sender{*this};
    CreepSummoner summoner{*this};
    BossRounds bosses{*this};
    CoopWaves coop{*this};
    TestCreep testCreep{*this};
    LeadTracker leads;

    /// What the script of a tutorial match holds back.
    struct Tutorial {
        TutorialStep step = TutorialStep::None;
        bool isPaused = false;
        bool opponentDisabled = false; ///< No creeps come on the opponent's board.
        int ticketOverride = -1;       ///< The least that a co-op match earns.
    } tutorial;

    /// Lays the roads and, unless a tutorial will do that later, starts the waves.
    void Init(bool isTutorial);
    /// Without `setBoss` a duel has no boss, and its first wave comes at once.
    void StartGame(bool setBoss);

    // ---------------------------------------------------------------- for whoever asks; also without a match
    /// -1 before the first wave; 0 without a match.
    static int GetCurrentWaveIndex() { return Available() ? Instance()->currentWaveIdx : 0; }
    static int GetTotalWaveCount() { return Available() ? static_cast<int>(Instance()->waveList.size()) : 0; }
    static bool IsEndlessMode() { return Available() && Instance()->endlessMode; }
    static bool OnFinalWave() { return GetCurrentWaveIndex() >= GetTotalWaveCount() - 1; }
    static bool IsBossWave();
    static float GetTimeToNextWave() { return Available() ? Instance()->clock.timeToNextWave : 0; }
    static float GetTimeToNextWaveRatio();
    /// From 0; -1 before the first roll.
    static int GetBossRound() { return Available() ? Instance()->bosses.bossRound : -1; }
    /// Infinite while no countdown runs.
    static float GetTimeToNextBoss();
    static bool IsCountdownToBossActive() { return Available() && Instance()->bosses.IsCountingDown(); }
    static int CountActiveCreeps(bool isPlayer);
    /// The arena whose waves and bosses come: the host's, so that both devices agree.
    static int SyncedArena();

    // ---------------------------------------------------------------- the list
    /// None outside the list.
    Wave* FindWave(int waveIdx);
    Wave* CurrentWave() { return FindWave(currentWaveIdx); }
    /// Lets the list reach this index.
    void GenerateUpTo(int waveIdx);
    /// Makes every wave anew that has not begun.
    void GenerateWave();
    /// In co-op this stores the tickets that the waves so far have earned.
    void SetCurrentWaveIdx(int waveIdx);

    // ---------------------------------------------------------------- what creeps report
    static void CreepDestroyed(UnitCreep& creep, bool reachDest);
    /// It is gone without having been killed or having arrived.
    static void CreepVanished(const UnitCreep& creep);
    static void ClearCleanWaveFlag(int waveIdx, bool isPlayer);
    /// Pays a side that is rid of a wave, once, and goes on when both are.
    void CheckCleared(Wave& wave, bool isPlayer);
    /// Nothing is left of a wave on either board: on to the next wave, or the next boss round.
    void SpawnClearedWave(const Wave& wave);
    /// Kills them all, for nothing, and forgets those that wait to cross.
    void DestroyAllCreeps();
    /// After the setting for their skin has changed.
    void UpdateActiveCreepSkins();

    // ---------------------------------------------------------------- the portals at the start of the roads
    bool IsPortalOpen(bool isPlayer) const { return portalOpen[isPlayer]; }
    void TogglePortal(bool isPlayer, bool open) { portalOpen[isPlayer] = open; }

    // ---------------------------------------------------------------- coming back to a match
    // In this order, with what the other device has: the index of its last wave, and of its current one.
    void SyncWaveListAfterReconnection(int maxId);
    void SyncCurrentWaveAfterReconnection(int newCurrentWaveIdx);
    /// The player looks at the match again.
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
