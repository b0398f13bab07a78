/*
 * Checks the waves of cooperative matches: their growth by rule or by table, special creeps,
 * tickets, and the start of the next wave when summoned creeps interfere. Each test creates a
 * Waves match with Coop settings, changes the public fields of the wave manager and then plays on.
 * The arrivals that the match records show what came to each board. Fields that shape a wave are
 * therefore set before the match plays to it.
 */
#include "game/analytics/PlayerStat.h"
#include "game/battle/perks/RscManager.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

TEST(CoopWaves, GrowByRuleWithoutTable) {
    Waves match(Waves::Coop());
    CoopWaves& coop = Waves::Manager().coop;
    // Without table rows the rule has to supply hit points, hammers and boss waves.
    Waves::Manager().tables = {};
    coop.coopBaseCreepHP = 100;
    coop.coopPerCreepHPInc = 10;
    coop.coopHPWaveInc = {10, 20};
    coop.coopCreepSpawnCount = 2;
    match.PlayIntro();
    EXPECT_NEAR(FightClock::Now(), coop.startTimer, 0.1);
    match.PlayToWave(41, true);

    std::vector<int> bossNumbers;
    for (int wave = 0; wave < 36; ++wave)
        if (Waves::Manager().waveList[wave].isBossWave) bossNumbers.push_back(wave + 1);
    // Bosses come in each fifth wave up to 30 and in each second one from there to 36.
    EXPECT_EQ(bossNumbers, (std::vector{5, 10, 15, 20, 25, 30, 32, 34, 36}));
    for (const auto& [number, hammers] : {std::pair{4, 10}, {5, 100}, {6, 20}, {10, 200}, {21, 50}, {40, 500}})
        EXPECT_EQ(match.ArrivalsOf(number - 1, true).at(0).hammers, hammers) << number;
    // Hit points of the two creeps in waves 1 to 4: 100 and 110, 130 and 150, 180 and 210, 250 and 290. Wave 5 is a
    // boss with a multiple of 340. From wave 6 on, the next round's increment applies.
    for (const auto& [wave, first, second] : {std::tuple{0, 100, 110}, {1, 130, 150}, {3, 250, 290}, {5, 410, 480}}) {
        // Each creep adds the wave's increment to the creep before it, across waves too. The
        // increment starts at 10 and grows by 10 per wave: 110 + 20 = 130, then 150. Wave 5
        // reaches 290 + 50 = 340. Wave 6 grows by 20 instead, so its step is 70: 340 + 70 = 410,
        // then 480.
        const auto creeps = match.ArrivalsOf(wave, false);
        ASSERT_EQ(creeps.size(), 2u) << "no creep should cross to the other board";
        EXPECT_EQ(std::pair(creeps[0].hp, creeps[1].hp), (std::pair<float, float>(first, second))) << wave;
    }
    BossPicker& picker = Waves::Manager().bosses.picker;
    // The picker has moved on to later bosses by now, so the first one is selected again to get
    // the modifier that applied in wave 5.
    picker.SelectBossByOrder(0, false);
    EXPECT_FLOAT_EQ(match.ArrivalsOf(4, true).at(0).hp, 340 * 10 * picker.GetBossHPMod());
    EXPECT_EQ(RscManager::GetRscAmount(true), RscManager::GetRscAmount(false)) << "each kill should pay both players";

    for (const auto& [waves, tickets] : {std::pair{0, 1}, {49, 50}, {50, 54}, {100, 200}})
        EXPECT_EQ(coop.GetCoopWaveTickets(waves), tickets);
    // The same 49 waves that gave 50 tickets above give none in a tutorial replay.
    GameController::match.arena.tutorialReplay = true;
    EXPECT_EQ(coop.GetCoopWaveTickets(49), 0);
}

TEST(CoopWaves, TableAddsMiniBossesAndNamedBosses) {
    Waves match(Waves::Coop());
    // Row i describes wave index i, so the empty first row leaves wave 0 without table values.
    Waves::Manager().tables.coopWaveData = {
        {},
        {.bossName = "Mini",
         .coopBaseCreepHP = 200,
         .creepCount = 10,
         .speederSpawnCount = 3,
         .coopMiniBossCreepHp = 999,
         .coopTickets = 7,
         .baseCreepRscGain = 30},
        {.isBossWave = true, .bossName = "Dragon", .coopBaseCreepHP = 12345, .baseCreepRscGain = 60}};
    match.PlayToWave(2, true);
    EXPECT_EQ(Waves::Manager().coop.GetCoopWaveTickets(1), 7);
    match.game.Wait(1);

    std::string kinds;
    for (const auto& creep : match.ArrivalsOf(1, true))
        kinds += creep.kind == "Creep_Base" ? 'c' : creep.kind == "Creep_Speeder" ? 's' : 'B';
    // The creepCount of 10 includes the mini boss and the speeders: 1 + 6 + 3. The letter B stands
    // for any kind that is neither base nor speeder.
    EXPECT_EQ(kinds, "Bccccccsss");
    EXPECT_EQ(match.ArrivalsOf(1, true)[0].hp, 999);
    const Waves::Arrival boss = match.ArrivalsOf(2, true).at(0);
    EXPECT_EQ(std::tuple(boss.kind, boss.hp, boss.hammers), std::tuple("Boss_Dragon", 12345, 500));
}

TEST(CoopWaves, SpecialCreepsComeAtBothEnds) {
    Waves match(Waves::Coop());
    CoopWaves& coop = Waves::Manager().coop;
    coop.coopWaveStartSpecials = coop.coopStartSpIndex = {1};
    coop.coopWaveEndSpecials = {2};
    coop.coopEndSpIndex = {0};
    for (const auto& [number, expected] : {std::pair{4, "-----"}, {5, "1--00"}, {50, "-----"}, {51, "1--00"}}) {
        Waves::Manager().currentWaveIdx = number - 1;
        std::string kinds;
        // No special creep becomes -1 and thus the dash at index 0; types 0 and 1 become their own
        // digits.
        for (int i = 0; i < 5; ++i) kinds += "-01"[coop.CoopSpecialCreep(i, 5).value_or(-1) + 1];
        // One creep of type 1 opens the wave and two of type 0 close it, so of five creeps the
        // first, fourth and fifth are special. The lists have one entry, which still serves wave
        // 51.
        EXPECT_EQ(kinds, expected) << number;
    }
}

TEST(CoopWaves, WrongBossCountdownIsReportedOnce) {
    Waves match(Waves::Coop());
    std::vector<std::string> reports;
    PlayerStat::onSendPlayerStat.Subscribe(&match, [&](const PlayerStat& stat, const std::string&) {
        if (stat.type == "coop_stuck") reports.push_back(stat.gameMode);
    });
    match.PlayToWave(1, true);
    EXPECT_TRUE(reports.empty());
    // A negative countdown is the wrong state to be reported. Two more waves are played so that a
    // repeated report would show.
    Waves::Manager().bosses.timeToNextBoss = -2;
    match.PlayToWave(3, true);
    EXPECT_EQ(reports, std::vector<std::string>{"0_False_1_-2_2_True_3_False"});
}

TEST(CoopWaves, SummonBetweenWavesDoesNotStopMatch) {
    Waves match(Waves::Coop());
    match.PlayIntro();
    // Clears the boards until the pause after wave 0 has begun, so the summon falls between two
    // waves.
    match.game.WaitUntil([] { return Waves::KillAll(), SpawnManager::GetTimeToNextWave() > 0; }, 20);
    CreepSummoner::SummonConjurerCreep(2, true, 1);
    match.game.Wait(3);
    EXPECT_EQ(Waves::Creeps(true).size(), 1u);
    EXPECT_EQ(Waves::Creeps(false).size(), 1u);
    EXPECT_EQ(Waves::Manager().currentWaveIdx, 0) << "a wave waits until the roads are empty";
    // The wave's start was held back by the summoned creeps, so it must follow from their removal
    // itself, with no frame played in between.
    Waves::KillAll();
    EXPECT_EQ(Waves::Manager().currentWaveIdx, 1) << "the wave should begin as soon as they are";
    match.game.WaitUntil([] { return Waves::KillAll(), Waves::Manager().waveList[1].spawned; }, 20);
    EXPECT_EQ(Waves::Manager().currentWaveIdx, 1) << "the waiting request should start only one wave";
}

TEST(CoopWaves, SummonOutlivingWaveDoesNotStopMatch) {
    Waves match(Waves::Coop());
    const auto kill = [](bool isPlayer) {
        for (UnitCreep* creep : Waves::Creeps(isPlayer)) creep->Destroyed(true);
    };
    match.PlayIntro();
    match.game.WaitUntil([] { return Waves::Manager().waveList[0].spawned; }, 20);
    // The player's own creeps go first, so the one found there later can only be the summoned
    // creep.
    kill(true);
    CreepSummoner::SummonConjurerCreep(2, true, 1);
    match.game.Wait(0.1);
    kill(false);
    ASSERT_EQ(Waves::Creeps(true).size(), 1u) << "the summoned creep should be on the cleared board";
    // Now both boards are empty. The next wave must begin within about a second, although a board
    // was cleared twice during this one.
    kill(true);
    match.game.Wait(1.1);
    EXPECT_EQ(Waves::Manager().currentWaveIdx, 1);
}

} // namespace
