/*
 * Plays duels and coop matches in which the other side follows a tape, and checks its board, its
 * timing and the reason why the tape stopped. Some tapes are recorded from a bot in the same test,
 * turned into text and read back; others are typed by hand as lines of the form
 * wave#seconds,action. Against adds a boss roll to the typed lines and picks an arena to match.
 * Tests read the result from the game's shared instances, so values needed from one match must be
 * copied before the next one starts.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/effects/BoardEffects.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/perks/TowerUpgrades.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/bosses/BossArenaInfo.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/planner/GoapManager.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "tests/battle/waves/Waves.h"
#include "tests/opponents/recordings/Tapes.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace TDCore;
using Tapes::Board;
using Tapes::BoardOf;

namespace {

constexpr int airCard = 3, wolf = 55;

/// Returns a duel against a recording with these lines, in an arena whose rolls offer the boss.
MatchDescription Against(const std::string& lines, const std::string& boss = "Golem", int wavesReached = 10) {
    CassetteMetadata about = Tapes::About();
    about.wave_reached = wavesReached;
    MatchDescription duel = MatchDriver::Duel();
    // A boss name that no gate has leaves the duel's own arena in place. The test of stuck tapes
    // relies on this to get a boss that doesn't fit.
    for (const auto& gate : BossArenaInfo::AllBossGates())
        if (gate.bossName == boss) duel.player.arena = gate.arenaMin;
    // The added action lies in wave 99, far beyond what these tests play, so a duel's tape doesn't
    // run out after the typed lines.
    return Tapes::Against(Cassette::Read(about, lines + "\n99#0,Save perks:\nBoss rolls:" + boss), duel);
}

// Null means that no planner has taken over the side, so callers must check before they use the
// result.
const GoapManager* Planner() { return AiManager::Instance()->object->GetComponentInChildren<GoapManager>(); }
ShutdownCode Reason() { return AiManager::Instance()->shutdownReason; }

/// Records a bot that has many hammers, replays the recording beside an idle player, and expects the same board.
void ExpectTheSameBoard(MatchDriver& match, MatchDescription duel) {
    NbGameManager::settings.maxDistToEndToRecord = -1;
    // Seeds that count up from 1 alternate between the two bots: 1 records the random one, 2 the
    // planner.
    duel.player.driver = duel.seed % 2 == 0 ? "GoapManager" : "RandomDriver";
    duel.opponent.driver = "RandomDriver";
    duel.startingHammers = 3000;
    Tapes::StartEndless(match, duel);
    match.game.Wait(50);
    const Board recorded = BoardOf(true);
    // These are read in the same moment as the board, before the second match replaces the first.
    const int bought = TowerManager::GetSide(true).spawnCounter, upgrades = TowerUpgrades::LevelOfSlot(true, 0);
    // This puts a last action on the tape at the moment when the board was read. The replay lasts
    // until the records run out, so it covers the time up to here.
    CassetteRecorder::RecordAction("Match Result");
    const Cassette written = CassetteRecorder::Instance()->Finish(MatchResult::Win, "x");
    const std::string boss = SpawnManager::Instance()->bosses.nextBossName;

    // With another seed, equal boards and bosses can't come from equal random rolls, only from the
    // tape.
    MatchDescription again = MatchDriver::Duel(duel.seed + 1000);
    again.type = duel.type;
    // The tape goes through its text form, so a detail that writing or reading loses shows up as a
    // different board.
    Tapes::StartEndless(match,
                        Tapes::Against(Cassette::Read(written.metadata, written.GenerateRecordingContent()), again));
    Board replayed;
    // Keeps the latest board seen while the tape still plays. Once it has ended, a planner may
    // build on the same side, so a board read after the wait could differ from the recorded one.
    match.game.WaitUntil(
        [&] {
            if (CassettePlayer::UseAndReady()) replayed = BoardOf(false);
            return !CassettePlayer::UseAndReady();
        },
        200);
    EXPECT_EQ(Reason(), ShutdownCode::NoRecordsLeft);
    EXPECT_EQ(replayed, recorded);
    if (duel.type == MatchType::Coop) return;
    EXPECT_EQ(TowerManager::GetSide(false).spawnCounter, bought);
    EXPECT_EQ(TowerUpgrades::LevelOfSlot(false, 0), upgrades);
    EXPECT_EQ(SpawnManager::Instance()->bosses.nextBossName, boss);
}

} // namespace

// Shuffles the playable cards and cuts them into decks, so a round plays a card at most once.
// Cards that don't fill a last deck are left out of that round, but a later round shuffles again
// and may include them.
TEST(Replay, EndsWithTheSameBoard) {
    MatchDriver match;
    std::vector<int> cards;
    for (const UnitTower* tower : Tower_DB::GetList())
        if (tower->PlayerInfoStaticId >= 0) cards.push_back(tower->PlayerInfoStaticId);
    // The fixed seed gives the same decks in each run. The generator lives outside the loop, so
    // further rounds get new decks.
    engine::Random chance(1);
    std::uint32_t seed = 0;
    for (int round = 0; round < RepeatCount("KORVANE_REPLAY_ROUNDS", 1); ++round) {
        for (int i = 0; i < std::ssize(cards); ++i) std::swap(cards[i], cards[chance.Range(i, std::ssize(cards))]);
        // The condition guarantees a full deck from this position, which the five indexed reads
        // below need.
        for (auto first = cards.begin(); cards.end() - first >= MatchSide::deckSize; first += MatchSide::deckSize) {
            MatchDescription duel = MatchDriver::Duel(++seed);
            duel.player.deck = MatchDriver::Deck({first[0], first[1], first[2], first[3], first[4]});
            SCOPED_TRACE(fmt::format("seed {}, cards {}", seed, fmt::join(first, first + MatchSide::deckSize, ",")));
            ExpectTheSameBoard(match, duel);
        }
    }
}

TEST(Replay, WorksForCoopPartner) {
    MatchDriver match;
    ExpectTheSameBoard(match, Waves::Coop());
}

TEST(Replay, ActsOnTimeAndGetsMissingHammers) {
    MatchDriver match;
    // The first two towers are paid for, which leaves nothing for the perk due at second 3. The
    // action at second 500 of wave -1 is meant to be still waiting when that wave ends.
    MatchDescription duel =
        Against("-1#1," + Tapes::Build(airCard, 0, 0, true) + "\n-1#2," + Tapes::Build(airCard, 1, 0, true) +
                "\n-1#3,Purchase perk:3\n-1#500," + Tapes::Build(airCard, 2) + "\n3#2.5," + Tapes::Build(airCard, 3));
    duel.startingHammers = 10;
    Tapes::StartEndless(match, duel);
    // Seconds 1, 2 and 3 of the tape have passed by now, yet only the towers exist: the perk is
    // late because there are no hammers, and it must not be skipped.
    match.game.Wait(5);
    EXPECT_EQ(BoardOf(false).size(), 2u);
    EXPECT_EQ(RscManager::GetRscAmount(false), 0) << "the first tower is free, but raises the price of the second";
    EXPECT_EQ(TowerUpgrades::LevelOfSlot(false, 3), 0);

    match.game.Wait(15.5);
    EXPECT_EQ(TowerUpgrades::LevelOfSlot(false, 3), 1);
    EXPECT_EQ(BoardOf(false).size(), 3u) << "actions left from an earlier wave should come at once";
    // Stops as soon as the fourth tower stands, so the wave time read below is the time of
    // building. It has to match the 2.5 seconds on the tape.
    match.game.WaitUntil([] { return BoardOf(false).size() == 4; }, 100);
    EXPECT_EQ(SpawnManager::GetCurrentWaveIndex(), 3);
    EXPECT_NEAR(GameControl::Instance()->timeSinceWaveStart, 2.5, 0.05);
}

TEST(Replay, RepeatsBossesAndTheirTargets) {
    Waves waves;
    // The towers stand on nodes 0, 9 and 13, but the targets name just 9 and then 0. A boss that
    // chose for itself could pick 13 or another order.
    const std::string board =
        "-1#1," + Tapes::Build(1, 0) + "\n-1#1," + Tapes::Build(1, 9) + "\n-1#1," + Tapes::Build(1, 13);
    Tapes::StartEndless(waves, Against(board + "\nBoss target nodes v2:*,9,0\nPreboss HPs:1000000", "Dragon"));
    waves.PlayIntro();
    EXPECT_EQ(Waves::Manager().bosses.nextBossName, "Dragon");
    waves.PlayToBoss("Dragon");
    EXPECT_GT(std::ranges::max(Waves::Creeps(false), {}, &UnitCreep::hp)->hp, 1'000'000);

    std::vector<int> attacked;
    waves.game.WaitUntil(
        [&] {
            for (const UnitCreep* boss : Waves::Creeps(false)) {
                // Targets carry the other side's node numbers. They are translated to those on the
                // tape, and -1 stands for a boss without a target.
                const int node =
                    boss->attackTarget ? TowerManager::NodeTranslator(boss->attackTarget->GetNodeID()) : -1;
                // Notes a node once, in the order of the first attack, and only while the tape
                // plays, since later targets are no longer the tape's choice.
                if (node >= 0 && CassettePlayer::UseAndReady() && std::ranges::count(attacked, node) == 0)
                    attacked.push_back(node);
            }
            return !CassettePlayer::UseAndReady();
        },
        100);
    EXPECT_EQ(attacked, (std::vector{9, 0}));
    EXPECT_EQ(Reason(), ShutdownCode::NoBossTargetsToDequeue);
    EXPECT_NE(Planner(), nullptr);
}

TEST(Replay, LeavesBoardToPlannerIfStuck) {
    MatchDriver match;
    MatchDescription absentPartner = Against("0#0,Save perks:");
    // There is nothing to do between wave -1 and wave 4. In coop both tapes are expected to end
    // with NoRecordsLeft although the action in wave 99 is still ahead, so a long gap counts like
    // the end.
    MatchDescription pausingPartner = Against("-1#1," + Tapes::Build(airCard, 0, 0, true) + "\n4#0,Purchase perk:3");
    absentPartner.type = pausingPartner.type = MatchType::Coop;
    const std::pair<MatchDescription, ShutdownCode> cases[] = {
        {Against("", "Nobody"), ShutdownCode::WrongBossForArena},
        {Against("", ""), ShutdownCode::NoBossTitlesToRoll},
        {Against("-1#1,Purchase perk:55"), ShutdownCode::WrongTowersForPerkUpgrade},
        {absentPartner, ShutdownCode::NoRecordsLeft},
        {pausingPartner, ShutdownCode::NoRecordsLeft},
    };
    // Besides the reason, there must be towers on the board. Apart from the pausing partner's
    // tape, these tapes build none, so a bot must have built them.
    for (const auto& [duel, reason] : cases) {
        Tapes::StartEndless(match, duel);
        match.game.Wait(25);
        EXPECT_EQ(Reason(), reason);
        EXPECT_FALSE(BoardOf(false).empty());
    }
}

TEST(Replay, WolfEndsItAndPlannerTakesOver) {
    MatchDriver match;
    NbGameManager::settings.maxDamageSuppressor = 1.8f;
    // The effect strikes in wave 2. A planner is expected after a tape that reached wave 3, but
    // not after one that reached only 2.
    for (const int wavesReached : {3, 2}) {
        MatchDescription duel = Against("-1#1," + Tapes::Build(airCard, 0, 2), "Golem", wavesReached);
        duel.opponent.damageFactor = 2;
        Tapes::StartEndless(match, duel);
        match.game.WaitUntil([] { return SpawnManager::GetCurrentWaveIndex() == 2; }, 100);
        // The suppressor stays at 1 while the tape plays, and below it must equal the maximum set
        // above once the tape has ended.
        EXPECT_EQ(AiManager::DamageSuppressor(), 1);

        BoardEffects::SetupWolfEffect(MatchDriver::Build(wolf, 0));
        match.game.Wait(0.5);
        EXPECT_EQ(Reason(), ShutdownCode::WolfEffect);
        // The tape built this tower at level 2, so level 1 shows that the effect took a level from
        // the recorded side.
        EXPECT_EQ(BoardOf(false).at(0), std::pair(airCard, 1));
        EXPECT_EQ(AiManager::DamageSuppressor(), 1.8f);
        ASSERT_EQ(Planner() != nullptr, wavesReached == 3);
        if (Planner() == nullptr) continue;
        EXPECT_TRUE(Planner()->view.wasPlayingFromCassette && Planner()->bossrollFinished);
        EXPECT_EQ(Planner()->view.nextBossTitle, "golem");
    }
}
