/*
 * Plays duels from the first wave on and compares what happened with numbers worked out by hand. A
 * test creates the match, replaces values in the live SpawnManager, then lets time pass, so the
 * replacements need a running match and have to come before the waves they affect. The match logs
 * each wave's start and each creep's arrival, and the tests read that log along with hammers,
 * lives and the state of the waves. Creeps killed on one board cross to the other, which links the
 * two boards' counts.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/core/NbGameManager.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// Tolerance in seconds for one event that waits for the next time step. Each wave starts from the
// one before, so the delays add up, and checks on wave n allow n times as much.
constexpr double oneStep = 0.021;

/// Replaces shipped numbers, so that tuning them can't break the tests.
void UsePlainNumbers(std::vector<PvPWaveData> rows = {}) {
    SpawnManager& manager = Waves::Manager();
    manager.tables.pvpWaveData = std::move(rows);
    manager.clock.waveIntervalList = {10};
    manager.bosses.bossTimerList = {60};
    // The tests see the first entry of each pair: the creeps of wave n have 100 + 7n HP, so 107 in
    // wave 1.
    manager.spawner.creepHPBase = {100, 1000};
    manager.spawner.creepHPIncrement = {7, 70};
    // Lies beyond the waves that the tests reach, so no special creeps turn up unless a test
    // lowers it.
    manager.spawner.specialCreepStartWave = {99};
    for (int i = 0; i < 20; ++i) {
        // Has to come before the wave is indexed, as the list may still be shorter than i + 1.
        manager.GenerateUpTo(i);
        manager.waveList[i].AssignSubwaveCount(3);
        manager.waveList[i].AssignSubwaveSpacing(1);
    }
}

// Uses MatchDriver directly, because Waves overwrites the flag that is tested here. With a fair
// choice, 40 matches give 20 on average with a standard deviation of about 3.2, so a margin of 10
// still catches a choice that is constant or strongly biased.
TEST(DuelWaves, SideWithLaterFirstCreepIsRandom) {
    MatchDriver match;
    int late = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        match.Start(MatchDriver::Duel(seed));
        late += Waves::Manager().spawner.delayPlayerSpawnFirst;
    }
    EXPECT_NEAR(late, 20, 10);
}

TEST(DuelWaves, BoardsGetSameWavesAndAlternateStart) {
    Waves match;
    UsePlainNumbers();
    match.PlayToWave(2);

    EXPECT_NEAR(match.waveStarts[1], 10, oneStep);
    EXPECT_NEAR(match.waveStarts[2], 20, 2 * oneStep);
    for (const int wave : {0, 1}) {
        for (const bool isPlayer : {true, false}) {
            const auto creeps = match.ArrivalsOf(wave, isPlayer);
            ASSERT_EQ(creeps.size(), 3u);
            // In wave 0 the player's creeps come half a second late, at 0.5, 1.5 and 2.5 s, and
            // the opponent's at 0, 1 and 2 s. In wave 1 it is the other way round.
            const double late = isPlayer == (wave == 0) ? 0.5 : 0;
            for (int i = 0; i < 3; ++i) {
                EXPECT_NEAR(creeps[i].time, match.waveStarts[wave] + late + i, oneStep) << wave << isPlayer << i;
                EXPECT_EQ(creeps[i].hp, 100 + 7 * wave);
                EXPECT_EQ(creeps[i].hammers, 10);
            }
        }
    }
    // The creeps of the first wave have reached the end of their roads, those of the second haven't.
    EXPECT_EQ(GameControl::GetLife(true), Waves::lives - 3);
    EXPECT_EQ(GameControl::GetLife(false), Waves::lives - 3);
    // A wave is cleared once none of its creeps is left on that board, even if they got through.
    // It is clean only if they were killed instead.
    EXPECT_TRUE(Waves::Manager().waveList[0].IsCleared(true));
    EXPECT_FALSE(Waves::Manager().waveList[0].player.clean);
    EXPECT_EQ(Waves::Manager().sender.Waiting(true), 0) << "creeps that arrive shouldn't cross to the other board";
}

// Six creeps 3 s apart need 15 s, but a wave lasts 10. All creeps of wave 2 must still arrive
// before wave 3 starts at 30 s, so the spawner has to squeeze them together instead of moving the
// clock.
TEST(DuelWaves, FullWaveNeverDelaysNextOrBoss) {
    Waves match;
    UsePlainNumbers();
    for (Wave& wave : Waves::Manager().waveList) {
        wave.AssignSubwaveCount(6);
        wave.AssignSubwaveSpacing(3);
    }
    match.PlayToWave(3);
    EXPECT_EQ(match.ArrivalsOf(2, true).size(), 6u);
    EXPECT_NEAR(match.waveStarts[3], 30, 3 * oneStep);
    // The countdown began at 60 and must not have stopped during the crowded waves: 60 - 30 = 30.
    EXPECT_NEAR(SpawnManager::GetTimeToNextBoss(), 30, 3 * oneStep);
}

// Wave 1 starts at 6 s, when the first row's length is over. Its own length of 30 would last until
// 36 s, but the third row's waveTime of 45 cuts it short: a countdown from 60 shows 45 after 15 s.
// Wave 3 follows 5 s later, at 20 s. The second row's waveTime of 0 sets no such time.
TEST(DuelWaves, FollowTheirTable) {
    Waves match;
    UsePlainNumbers({{.waveLength = 6, .creepCount = 2, .pvpBaseCreepHP = 40},
                     {.waveTime = 0, .waveLength = 30, .creepCount = 4, .pvpBaseCreepHP = 50, .creepType = "Big"},
                     {.waveTime = 45, .waveLength = 5, .creepCount = 1, .pvpBaseCreepHP = 60}});
    // Would allow special creeps from the first wave on, yet wave 0 must keep its 2 creeps,
    // because the table decides.
    Waves::Manager().spawner.specialCreepStartWave = {0};
    match.PlayToWave(3);

    EXPECT_NEAR(match.waveStarts[1], 6, oneStep);
    EXPECT_NEAR(match.waveStarts[2], 15, 2 * oneStep) << "should start when the boss countdown shows 45";
    EXPECT_NEAR(match.waveStarts[3], 20, 3 * oneStep);
    EXPECT_EQ(match.ArrivalsOf(0, true).size(), 2u);
    const UnitCreep& big = *UnitCreep::FindTemplate("Creep_Base_Boss");
    for (const bool isPlayer : {true, false}) {
        const auto creeps = match.ArrivalsOf(1, isPlayer);
        ASSERT_EQ(creeps.size(), 5u) << "one big creep on each board";
        EXPECT_EQ(creeps[1].kind, "Creep_Base_Boss");
        // The big creep comes second, on top of the row's four. The row's 50 HP is multiplied by
        // the template's factor, without the 100 + 7 per wave that applies when there is no table.
        EXPECT_EQ(creeps[1].hp, 50 * big.subwaveHPMultiplier);
        EXPECT_EQ(creeps[1].speed, creeps[0].speed * big.subwaveSpeedMultiplier);
        EXPECT_EQ(creeps[1].hammers, 10 * big.subwaveRscMultiplier);
    }
}

TEST(DuelWaves, SpecialCreepsAlternateWithoutTable) {
    Waves match;
    UsePlainNumbers();
    // With start 1 and frequency 2, the first special wave is wave 2 and the next is wave 4, and
    // the kind changes from one to the other.
    Waves::Manager().spawner.specialCreepStartWave = {1};
    Waves::Manager().spawner.specialCreepWaveFrequencyList = {2};
    match.PlayToWave(5);
    const char* expected[] = {"", "", "Creep_Speeder", "", "Creep_Base_Boss"};
    for (int wave = 0; wave < 5; ++wave) {
        const auto creeps = match.ArrivalsOf(wave, true);
        // Special creeps don't replace normal ones: a special wave has 3 + 3 = 6 creeps.
        EXPECT_EQ(creeps.size(), *expected[wave] != 0 ? 6u : 3u) << wave;
        EXPECT_EQ(std::ranges::count(creeps, expected[wave], &Waves::Arrival::kind), *expected[wave] != 0 ? 3 : 0)
            << wave;
    }
}

// At 13 s the player's board holds three creeps of wave 0, three of wave 1 and the one that is
// spawned here by hand, hence seven.
TEST(DuelWaves, KilledCreepsPayOnceAndCross) {
    Waves match;
    UsePlainNumbers();
    match.PlayToWave(1);
    match.game.Wait(3);
    Waves::Manager().factory.Spawn(*UnitCreep::FindTemplate("Creep_Speeder"), {.reward = {1}}, 1, *Path::OfSide(true));
    const int hammers = RscManager::GetRscAmount(true), othersHammers = RscManager::GetRscAmount(false);
    const std::vector<UnitCreep*> doomed = Waves::Creeps(true);
    ASSERT_EQ(doomed.size(), 7u);
    // The second pass hits creeps that are already dead, as two shots in the same frame could. It
    // must add nothing to the 6 × 10 + 1 = 61 hammers.
    for (int twice = 0; twice < 2; ++twice)
        for (UnitCreep* creep : doomed) creep->Destroyed(true);
    EXPECT_EQ(RscManager::GetRscAmount(true), hammers + 61);
    EXPECT_EQ(RscManager::GetRscAmount(false), othersHammers);
    EXPECT_TRUE(Waves::Manager().waveList[0].IsCleared(true));
    EXPECT_TRUE(Waves::Manager().waveList[0].player.clean);

    // Leaves only the crossing creeps in the log, since no new wave starts within the next 4 s.
    match.arrivals.clear();
    match.game.Wait(4);
    ASSERT_EQ(match.arrivals.size(), 6u);
    for (int i = 0; i < 6; ++i) {
        EXPECT_FALSE(match.arrivals[i].isPlayer);
        // Creeps that cross get the HP of the current wave: 107, even those that came from wave 0
        // with 100. They enter 0.4 s apart, the last one 2 s after the first.
        EXPECT_EQ(match.arrivals[i].hp, 107);
        EXPECT_NEAR(match.arrivals[i].time - match.arrivals[0].time, 0.4 * i, oneStep);
    }
    // The six that crossed count towards the current wave of their new board, along with its own
    // three.
    EXPECT_EQ(Waves::Manager().waveList[1].opponent.activeUnitCount, 9);
}

TEST(DuelWaves, ClearedWavePaysItsBoardOnce) {
    Waves match;
    UsePlainNumbers();
    // Set after the match has started, because its constructor clears the rewards of waves that
    // exist by then.
    Waves::Manager().waveList[0].rscGainOnCleared = {500, 0};
    match.PlayToWave(0);
    match.game.Wait(4);
    const int hammers = RscManager::GetRscAmount(true), othersHammers = RscManager::GetRscAmount(false);
    for (UnitCreep* creep : Waves::Creeps(true)) creep->Destroyed(true);
    EXPECT_EQ(RscManager::GetRscAmount(true), hammers + 3 * 10 + 500);
    EXPECT_EQ(RscManager::GetRscAmount(false), othersHammers);

    match.game.Wait(2);
    Waves::Creeps(false).front()->Destroyed(true); // the creep crosses, and joins the wave that was cleared there
    match.game.Wait(1);
    Waves::Creeps(true).at(0)->Destroyed(true);
    // The fourth kill pays its 10 hammers, but clearing the same wave a second time doesn't pay
    // the 500 again.
    EXPECT_EQ(RscManager::GetRscAmount(true), hammers + 4 * 10 + 500);
}

TEST(DuelWaves, ClockSpeedsUpWhileABoardIsEmpty) {
    Waves match;
    UsePlainNumbers();
    NbGameManager::settings.waveAccel = 0.2f;
    match.PlayToWave(1);
    // Nothing is killed up to here, so creeps remain on both boards and the clock keeps its normal
    // speed.
    EXPECT_NEAR(match.waveStarts[1], 10, 0.1);
    match.PlayToWave(2, true);
    // The clock accelerates by 0.2 per second, so it has advanced by 10 s after t seconds, where t + 0.1 t² = 10.
    EXPECT_NEAR(match.waveStarts[2] - match.waveStarts[1], 6.18, 0.1);
    EXPECT_NEAR(SpawnManager::GetTimeToNextBoss(), 60 - match.waveStarts[2], 0.1)
        << "the boss countdown should keep its speed";
}

TEST(DuelWaves, SummonsWaitUntilBossIsGone) {
    Waves match;
    UsePlainNumbers();
    match.PlayToWave(0);
    CreepSummoner::SummonConjurerCreep(4, true, 3);
    // The summoned creep arrives with the next frames, not during the call. Being the newest
    // arrival, it is the last in the log.
    match.game.PlayFrames();
    const Waves::Arrival imp = match.arrivals.back();
    EXPECT_EQ(imp.kind, "Creep_Summoned_PvP");
    EXPECT_FALSE(imp.isPlayer);
    EXPECT_EQ(imp.hp, 300);

    match.PlayToBoss("Troll");
    const auto imps = [&] { return std::ranges::count(match.arrivals, imp.kind, &Waves::Arrival::kind); };
    EXPECT_EQ(Waves::Creeps(false).front()->prefabID, 4) << "the summoned creep shouldn't merge, and can still be shot";
    // Summons for the other board while the boss is there. The count must stay at 1 until the boss
    // has been killed, then rise to 2.
    CreepSummoner::SummonConjurerCreep(4, false, 1);
    match.game.Wait(2);
    EXPECT_EQ(imps(), 1);
    match.PlayToWave(2, true);
    match.game.PlayFrames(2);
    EXPECT_EQ(imps(), 2);
}

TEST(DuelWaves, MatchEndsWithItsLastWave) {
    MatchDescription description = MatchDriver::Duel();
    description.type = MatchType::Tutorial;
    Waves match(description);
    SpawnManager& manager = Waves::Manager();
    match.game.Wait(10);
    EXPECT_FALSE(GameControl::HasGameStarted()) << "a tutorial starts its waves itself";

    manager.endlessMode = false;
    manager.genWaveOnStart = true;
    manager.tutorial = {.step = TutorialStep::HammerMessage, .opponentDisabled = true};
    manager.StartGame(false);
    match.game.Wait(10);
    // This tutorial step holds the waves back, although the match has been started.
    EXPECT_TRUE(match.arrivals.empty());

    manager.tutorial.step = TutorialStep::TowerMerged;
    // The lambda first kills everything, then asks whether the match is over, so each wave is
    // cleared as soon as it appears. The match ends with wave index 1, its second wave.
    match.game.WaitUntil([] { return Waves::KillAll(), GameControl::IsGameOver(); }, 30);
    EXPECT_EQ(manager.currentWaveIdx, 1);
    EXPECT_TRUE(std::ranges::all_of(match.arrivals, &Waves::Arrival::isPlayer));
}

TEST(DuelWaves, TestCreepStaysAloneAndHealthy) {
    Waves match;
    Waves::Manager().testCreep.EnterTestMode();
    Waves::Manager().testCreep.SpawnTestCreep(true, 5000);
    const UnitTower& tower = match.Build(0, 0);
    match.game.Wait(30);
    // Proves that the tower did shoot. Otherwise the HP check below would pass without testing
    // anything.
    EXPECT_GT(tower.attackCount, 10);
    ASSERT_EQ(match.arrivals.size(), 1u);
    ASSERT_EQ(Waves::Creeps(true).size(), 1u);
    EXPECT_GT(Waves::Creeps(true).front()->hp, 4500);
    Waves::Manager().testCreep.ClearTestCreep();
    EXPECT_TRUE(Waves::Creeps(true).empty());
}

// From arena 9 on, the first row has more HP, but an event in arena 9 still uses the table of the
// lower arenas.
TEST(WaveTables, HighArenasUseSecondTable) {
    MatchDriver match;
    const auto firstHP = [](int arena, bool isEvent) {
        return WaveTables::Load(arena, isEvent).PvPRow(0)->pvpBaseCreepHP;
    };
    EXPECT_GT(firstHP(9, false), firstHP(8, false));
    EXPECT_EQ(firstHP(9, true), firstHP(8, false));
}

} // namespace
