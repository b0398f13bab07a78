/*
 * Checks the boss rounds of a match, from the roll through the countdown and the merging of
 * leftover creeps to the boss and the next roll, and the picker that decides which boss comes. The
 * BossRounds tests play a whole match through Waves and shorten it by setting timers directly.
 * Most picker tests read the small JSON table below instead of the game's content, so their
 * results can be worked out by hand. BossContent then holds the real content against what the menu
 * shows.
 */
#include "game/battle/board/TowerManager.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/waves/bosses/BossArenaInfo.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "tests/battle/waves/Waves.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

TEST(BossRounds, GoFromRollToBossToNextRoll) {
    Waves match;
    BossRounds& bosses = Waves::Manager().bosses;
    bosses.bossTimerList = {55, 45, 0};
    // Fixed titles replace the chance of the roll, so the names and hit points below are known in
    // advance.
    bosses.roll.testingBossTitles = {"Boar", "Golem"};
    std::vector<std::string> lines;
    CassetteRecorder::onActionE.Subscribe(&match, [&](std::string_view line) { lines.emplace_back(line); });

    match.PlayIntro();
    EXPECT_NEAR(FightClock::Now(), 2 + BossRoll::length, 0.1);
    EXPECT_LT(FightClock::Now(), WaveClock::syncLead) << "between two players the roll must be over in time";
    EXPECT_EQ(bosses.nextBossName, "Boar");
    match.game.Wait(54.9);
    float left[2] = {};
    for (const bool isPlayer : {true, false}) {
        // Different hit points for the two front creeps keep otherwise equal boards apart, so a
        // mix-up of the sides would show in the totals. Index 1 of the array is the player, index
        // 0 the opponent.
        Waves::Creeps(isPlayer).front()->hp = isPlayer ? 1 : 2;
        for (const UnitCreep* creep : Waves::Creeps(isPlayer)) left[isPlayer] += creep->hp;
    }
    // Ends the countdown within the next frames. The totals must be taken before this, because the
    // merge empties the boards.
    bosses.timeToNextBoss = 0.01f;
    match.game.PlayFrames();
    ASSERT_TRUE(bosses.merge.IsRunning());
    EXPECT_TRUE(Waves::Creeps(true).empty());
    EXPECT_FALSE(Waves::Manager().IsPortalOpen(true));
    EXPECT_EQ(lines.back(), fmt::format("Preboss HP:{}", left[true]));

    const int hammers = RscManager::GetRscAmount(true), life = GameControl::GetLife(true);
    const int bossWave = Waves::Manager().currentWaveIdx + 1;
    // The merge lasts about 3 seconds: after 2.9 there must be no boss yet, after 3.1 it must have
    // come.
    match.game.Wait(2.9);
    EXPECT_FALSE(SpawnManager::IsBossWave());
    match.game.Wait(0.2);
    EXPECT_EQ(RscManager::GetRscAmount(true), hammers) << "creeps that merge should pay nothing";
    EXPECT_EQ(GameControl::GetLife(true), life);
    for (const bool isPlayer : {true, false}) {
        const auto came = match.ArrivalsOf(bossWave, isPlayer);
        ASSERT_EQ(came.size(), 1u);
        EXPECT_EQ(came[0].kind, "Boss_Boar");
        // Each board's boss gets the hit points left on its own board on top of its base value.
        EXPECT_FLOAT_EQ(came[0].hp, 50'000 * bosses.picker.GetBossHPMod() + left[isPlayer]);
        EXPECT_EQ(came[0].hammers, 200);
    }

    // Only the player's boss falls here. That reopens the player's portal at once, but the next
    // wave depends on both boards.
    Waves::Creeps(true).front()->Destroyed(true);
    EXPECT_TRUE(Waves::Manager().IsPortalOpen(true));
    match.game.Wait(12);
    EXPECT_EQ(Waves::Manager().currentWaveIdx, bossWave) << "the next wave should wait for the other board's boss";
    match.PlayToWave(bossWave + 1, true);
    EXPECT_EQ(bosses.bossRound, 1);
    EXPECT_NEAR(SpawnManager::GetTimeToNextBoss(), 45, 0.1);
    match.game.Wait(1);
    // After the first boss round a creep pays 20 hammers.
    EXPECT_EQ(match.arrivals.back().hammers, 20);

    match.PlayToBoss("Golem");
    // The originalHp field is expected to hold the base value alone, without the merged hit points
    // that the first boss had in hp.
    EXPECT_FLOAT_EQ(Waves::Creeps(true).back()->originalHp, 250'000 * bosses.picker.GetBossHPMod());
    // The comma runs KillAll on each poll and returns only the second value, so the boards stay
    // clear until the next countdown begins.
    match.game.WaitUntil([&] { return Waves::KillAll(), SpawnManager::IsCountdownToBossActive(); });
    EXPECT_NEAR(SpawnManager::GetTimeToNextBoss(), 45, 0.1) << "the last timer above 0 should be used again";
}

TEST(BossRounds, BossWaitsForSpawningWave) {
    Waves match;
    Waves::Manager().tables = {};
    // Wave 0 gets five creeps, and all five must reach the player's board before wave 1 brings the
    // boss. The round number goes up once wave 2 has begun.
    Waves::Manager().waveList[0].AssignSubwaveCount(5);
    match.PlayToBoss("Troll");
    EXPECT_EQ(match.ArrivalsOf(0, true).size(), 5u);
    EXPECT_EQ(match.ArrivalsOf(1, true).at(0).kind, "Boss_Troll");
    match.PlayToWave(2, true);
    EXPECT_EQ(SpawnManager::GetBossRound(), 1);
}

TEST(BossRounds, TwinsEachGetAllMergedHitPoints) {
    Waves match;
    match.PlayToBoss("Golem_Troll");
    const float merged = Waves::Manager().bosses.merge.HPForBoss(false);
    // With nothing merged, the comparison below could not tell a full share from half a share.
    EXPECT_GT(merged, 0);
    const auto twins = match.ArrivalsOf(1, false);
    ASSERT_EQ(twins.size(), 2u);
    for (const Waves::Arrival& twin : twins) {
        // The first arrival of the match supplies the base speed, which each twin scales by the
        // multiplier of its own kind.
        EXPECT_FLOAT_EQ(twin.speed,
                        match.arrivals[0].speed * UnitCreep::FindTemplate(twin.kind)->subwaveSpeedMultiplier);
        EXPECT_FLOAT_EQ(twin.hp, Waves::Manager().bosses.NextBossHP() + merged);
    }
}

// ---------------------------------------------------------------- the picker

constexpr const char* records = R"({
    "bossPrefabs": [{"bossName": "A"}, {"bossName": "B"}, {"bossName": "C"}],
    "completeBossList": [
        {"title": "Early", "kinds": ["A"], "arenaInfo": [[2, 1], [], [], [], [], []], "winsInfo": [[], [5]]},
        {"title": "Late", "kinds": ["B"], "arenaInfo": [[], [], [], [], [], [0, 3, 0]], "winsInfo": [[1], []]},
        {"title": "Twins", "kinds": ["?", "?"], "arenaInfo": [[], [], [0, 4], [], [], [7, 0, 0, 0, 6]]}],
    "bossOrderCoop": ["Late", "Early", "Twins"]})";

TEST(BossPicker, FollowsArenaAndRound) {
    MatchDriver match;
    // A row of arenaInfo belongs to an arena and a column to a round; Event uses winsInfo instead.
    // Keys and rounds past the end take the last entry, so arena 99 in round 9 reads the 6 of
    // Twins. If all chances of a round are 0, an earlier round counts: arena 6 in round 2 goes
    // back to the 3 of Late. Arena 1 has only empty rows and gets the first boss with chance 0,
    // while arena 2 has a row but no chance yet in round 0.
    const struct {
        BossPicker::Gate gate;
        int round;
        const char* offered;
    } cases[] = {
        {{BossMode::PVP, 0}, 0, "Early 2 "},  {{BossMode::PVP, 0}, 7, "Early 1 "},
        {{BossMode::PVP, 1}, 0, "Early 0 "},  {{BossMode::PVP, 6}, 2, "Late 3 "},
        {{BossMode::PVP, 5}, 0, "Twins 7 "},  {{BossMode::PVP, 99}, 9, "Twins 6 "},
        {{BossMode::Event, 0}, 0, "Late 1 "}, {{BossMode::Event, 4}, 0, "Early 5 "},
        {{BossMode::PVP, 2}, 0, ""},
    };
    for (const auto& each : cases) {
        BossPicker picker;
        picker.Read(records);
        picker.gate = each.gate;
        std::string offered;
        for (const Boss& boss : picker.GetCurrentBossList(each.round))
            offered += fmt::format("{} {} ", boss.title, boss.currentChances);
        EXPECT_EQ(offered, each.offered) << each.gate.key << " " << each.round;
        // A boss must be selected even when the offer is empty, as in the last case.
        picker.SelectBoss(each.round, 9);
        EXPECT_NE(picker.CurrentBoss(), nullptr);
    }
}

TEST(BossPicker, PlayersShareMastersNumbers) {
    Waves match;
    GameController::match.type = MatchType::Multiplayer;
    BossPicker& picker = Waves::Manager().bosses.picker = {};
    picker.Read(records);
    picker.gate.key = 2;
    picker.BossRandomNumbers = {5, 8, 7, 6};
    // Asking twice for the same round must give the same pair, so a repeated call may not draw
    // different kinds for the open slots.
    for (int twice = 0; twice < 2; ++twice)
        EXPECT_EQ(picker.GetCurrentBossList(3).at(0).GetRecordingTitle(), "Twins~C~A");

    // The boss with chance 0 must not win while shared numbers are left. After that only a valid
    // index is required.
    const std::vector<Boss> offer{{.currentChances = 0}, {.currentChances = 1}, {.currentChances = 3}};
    EXPECT_EQ(Waves::Manager().bosses.roll.GetBossToRoll(offer), 2);
    EXPECT_EQ(Waves::Manager().bosses.roll.GetBossToRoll(offer), 1);
    EXPECT_LT(Waves::Manager().bosses.roll.GetBossToRoll(offer), 3) << "even when the numbers have run out";
}

TEST(BossPicker, CoopFollowsItsOrder) {
    MatchDriver match;
    BossPicker picker;
    // The order is Late, Early, Twins and wraps around: round 4 takes index 4 % 3 = 1, Early.
    // Restricted to twins, only one entry remains.
    picker.Read(records);
    for (const auto& [round, onlyTwins, title] :
         {std::tuple{0, false, "Late"}, {4, false, "Early"}, {4, true, "Twins"}}) {
        picker.SelectBossByOrder(round, onlyTwins);
        EXPECT_EQ(picker.CurrentBoss()->title, title);
    }
    // An unknown title must still leave a usable boss; Twins, selected last, has two names.
    picker.SelectBossByName("Nobody");
    EXPECT_EQ(picker.CurrentBoss()->bossNames.size(), 2u);
}

TEST(BossContent, MenuShowsBossesOfEachArena) {
    Waves match;
    for (int arena = 0; arena < 16; ++arena) {
        std::set<std::string> offered, shown;
        BossPicker picker;
        picker.Load();
        picker.gate.key = arena;
        // Titles are gathered over four rounds, since the menu lists an arena's bosses without
        // regard to the round.
        for (int round = 0; round < 4; ++round) {
            std::ptrdiff_t rolledSlots = 0;
            ASSERT_FALSE(picker.GetCurrentBossList(round).empty());
            for (const Boss& boss : picker.GetCurrentBossList(round)) {
                offered.insert(boss.title);
                rolledSlots += std::ranges::count(boss.random, true);
            }
            EXPECT_LE(rolledSlots, 2) << "a round has three shared numbers, and the roll takes one";
        }
        for (const auto& gate : BossArenaInfo::BossesAtArena(arena)) {
            shown.insert(gate.bossName);
            EXPECT_EQ(std::ssize(gate.BossIcons()), std::ranges::count(gate.bossName, '_') + 1) << gate.bossName;
        }
        EXPECT_EQ(offered, shown) << arena;
    }

    BossPicker& picker = Waves::Manager().bosses.picker;
    for (const auto& kind : picker.bossPrefabs) EXPECT_TRUE(kind.prefab && kind.prefab->isBoss) << kind.bossName;
    // Looking a kind up and back again must return the same name, which exposes misspelled kinds.
    // A question mark is a slot filled by chance and has no kind of its own.
    for (const Boss& record : picker.completeBossList)
        for (const std::string& kind : record.kinds)
            EXPECT_TRUE(kind == "?" || picker.GetBaseBossName(picker.GetBaseBossIndex(kind)) == kind) << kind;
    std::vector<std::string> titles = picker.bossOrderCoop;
    for (const CoopWaveData& row : Waves::Manager().tables.coopWaveData)
        if (row.isBossWave) titles.push_back(row.bossName);
    for (const std::string& title : titles)
        EXPECT_GE(std::ranges::count(picker.completeBossList, title, &Boss::title), 1) << title;

    const std::string recorded[] = {"Golem DUPLICATE", "Queen", ""};
    EXPECT_EQ(BossArenaInfo::CassetteBossesOutsideArena(recorded, 0), std::set<std::string>{"Queen"});
}

} // namespace
