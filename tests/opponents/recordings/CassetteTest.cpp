/*
 * Checks recordings in their text form, from parsing and writing back to being replayed by an
 * opponent, and then the recorder that produces them. Cassette::Read is the gate: it must refuse
 * bad values with std::invalid_argument, and what it lets through is played in a real match, where
 * an error in the log fails the test. Sample gives the well-formed text that the tests compare,
 * extend with one bad line or damage at random. The random tests use fixed seeds, so the order of
 * draws from the random source decides which texts they try.
 */
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/databases/Tower_DB.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/AiManager.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/opponents/recordings/CassetteRecorder.h"
#include "game/opponents/recordings/RecordedAction.h"
#include "tests/opponents/recordings/Tapes.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// Returns a recording with most kinds of lines.
std::string Sample() {
    // The parts stand in the order in which the writer puts them out, because the text is compared
    // with the written one. One line ends in "\r\n" to show that carriage returns are accepted and
    // dropped. The boss rolls have seven places, so two names are followed by five commas.
    return "-1#0.5," + Tapes::Build(3, 7, 0, true) + "\r\n-1#0.6," + Tapes::Build(85, 2, 1) + "\n-1#0.7," +
           Tapes::Build(54, 8) +
           "\n-1#0.8,Launch Nuke:8\n-1#0.8,Wolf Effect:7\n-1#0.8,Merge:3,7,3,8,5,8\n-1#0.8,Delete tower:8\n"
           "-1#0.9,Refill:7\n-1#0.9,Increment Combo Tower\n-1#0.9,Visual Effect:2,7\n-1#1,Time triggered:7\n"
           "-1#1,Bonus Rsc:12.5\n-1#1,Purchase perk:3\n-1#1.1,SetLeylineState:2,1\n-1#1.1,SpawnLeylineAttack:2,3,True\n"
           "-1#1.2,SetLeylineMarkerState:True,1,True,False,4\n-1#1.2,UnSetLeylineMarkerState:True,1,False,False,-1\n"
           "0#0,Save perks:13=0,14=1\nBoss rolls:Golem,Boar,,,,,\nBoss target nodes v2:*,*,4,11\nPreboss HPs:320,0\n";
}

// Returns the text with one to three small changes, since Range leaves out its upper bound. The
// text must not be empty, as the position is taken from its length.
std::string Mutated(std::string text, engine::Random& chance) {
    // Separators, words and numbers at the edge of what is accepted: 14 is a valid node and 15
    // isn't, 2147483648 is one more than a 32-bit int holds, and 1e39 is too big for a float. The
    // empty piece deletes characters.
    const std::string_view pieces[] = {"-1",   "0", "14", "15", "99", "2147483648", "1e39", "nan", "inf", "",
                                       "True", ",", ":",  "#",  "*",  "\n",         "=",    "~",   "\xff"};
    for (int changes = chance.Range(1, 4); changes > 0; --changes) {
        std::size_t at = chance.Range(0, static_cast<int>(text.size()));
        // Three times in four the change moves on to the next digit, as numbers are where limits
        // matter. If no digit follows, find_first_of returns npos, and min brings that back to the
        // last character.
        if (chance.Range(0, 4) > 0) at = std::min(text.find_first_of("0123456789", at), text.size() - 1);
        const bool isDigit = chance.Range(0, 2) == 0;
        text.replace(at, chance.Range(1, 3),
                     isDigit ? std::to_string(chance.Range(0, 10))
                             : std::string(pieces[chance.Range(0, static_cast<int>(std::size(pieces)))]));
    }
    return text;
}

/// Returns a well-formed action with random values, which a real match might never write.
std::string AnyAction(engine::Random& chance) {
    const auto& towers = Tower_DB::GetList();
    // Towers with a negative id are passed over by drawing again, so the list must hold at least
    // one other, or the loop would not end.
    const UnitTower* tower = nullptr;
    while (tower == nullptr || tower->PlayerInfoStaticId < 0) tower = towers[chance.Range(0, std::ssize(towers))];
    const int card = tower->PlayerInfoStaticId, node = chance.Range(0, Recorded::nodeCount);
    // One action in three builds a tower. The 1 is added because Range excludes its upper bound,
    // so the highest level can be drawn too.
    if (chance.Range(0, 3) == 0) return Tapes::Build(card, node, chance.Range(0, tower->HighestLevel() + 1));
    // The numbers in braces pick the arguments of the format call: 0 is the node, 1 the card and 2
    // a number from 0 to 2. With node 7 and small number 2, the visual effect becomes "Visual
    // Effect:2,7".
    const char* const actions[] = {"Merge:{1},0,{1},{0},{1},{0}",
                                   "Delete tower:{0}",
                                   "Refill:{0}",
                                   "Increment Combo Tower",
                                   "Launch Nuke:{0}",
                                   "Wolf Effect:{0}",
                                   "Time triggered:{0}",
                                   "Visual Effect:{2},{0}",
                                   "Bonus Rsc:10000",
                                   "Purchase perk:{2}",
                                   "SetLeylineState:{0},{2}",
                                   "SpawnLeylineAttack:{0},100,True",
                                   "SetLeylineMarkerState:True,{2},True,True,-1"};
    const int small = chance.Range(0, 3);
    // The format is chosen at run time and can't be checked by the compiler, hence fmt::runtime.
    // Arguments that a format doesn't mention are ignored.
    return fmt::format(fmt::runtime(actions[chance.Range(0, std::ssize(actions))]), node, card, small);
}

} // namespace

TEST(Recording, ReadsBackWhatWasWritten) {
    MatchDriver match;
    CassetteMetadata about = Tapes::About();
    about.Bosses = {"Golem", "Boar"};
    const Cassette read = Cassette::Read(about, Sample());
    EXPECT_EQ(read.bossTitlesToRoll, (std::vector<std::string>{"Golem", "Boar"}));
    // Each star opens the list of another boss, so "*,*,4,11" means no nodes for the first and 4
    // and 11 for the second.
    EXPECT_EQ(read.bossTargetsV2, (std::vector<std::vector<int>>{{}, {4, 11}}));
    EXPECT_EQ(read.GenerateRecordingContent(), engine::text::Replace(Sample(), "\r", ""));
    EXPECT_EQ(Cassette().GenerateRecordingContent(), "Boss rolls:,,,,,,\nBoss target nodes v2:\nPreboss HPs:\n");
    // The line without "v2" has no stars and fills one flat list, which is kept apart from
    // bossTargetsV2. Perks may be empty.
    EXPECT_EQ(Cassette::Read(about, "0#0,Save perks:\nBoss target nodes:3,4").legacyBossTargets, (std::vector{3, 4}));

    about.userRecording = true, about.result = "Win", about.version = "6_0", about.uuid = "abcd1234";
    about.critical_mul = 1.125f;
    about.CardPerks[4] = 18;
    // The multiplier is written in hundredths without a fraction: 1.125 gives 112.5, which becomes
    // C112.
    EXPECT_EQ(about.MakePath(), "PvP-User-Win-6_0-10-C112-abcd1234");
    EXPECT_TRUE(engine::ToJson(about).ends_with(R"("cardPerk3":-1,"cardPerk4":18})"));
}

TEST(Recording, InvalidValueIsRefused) {
    MatchDriver match;
    std::string flood;
    // The loop includes the limit itself, so the flood has one line too many, all at the same
    // moment.
    for (std::size_t i = 0; i <= Cassette::maxRecordsAtOnce; ++i) flood += "1#1,Launch Nuke:3\n";
    // Each bad line is put after the complete sample, which reads well by itself, so the line
    // alone must cause the refusal. In "3,*" and "*,,3" the faulty part is the order or a gap, not
    // a number.
    for (const std::string& line : std::vector<std::string>{"1#1," + Tapes::Build(3, 15),
                                                            "1#1," + Tapes::Build(3, -1),
                                                            "1#1," + Tapes::Build(9999, 0),
                                                            "1#1," + Tapes::Build(3, 0, 99),
                                                            "1#1,Building tower:playerinfostaticid=3,node=1",
                                                            "1#1,Delete tower:x",
                                                            "1#1,Bonus Rsc:1e30",
                                                            "1#1,Bonus Rsc:nan",
                                                            "1#1,Bonus Rsc:-5",
                                                            "1#1,SpawnLeylineAttack:1,2000000000,True",
                                                            "1#1,SetLeylineMarkerState:True,3,True,True,1",
                                                            "1#1,Visual Effect:99,1",
                                                            "1#inf,Refill:1",
                                                            "1,Refill:1",
                                                            "1#1",
                                                            "1#1,Hello\x1b[2J",
                                                            "Boss target nodes v2:3,*",
                                                            "Boss target nodes v2:*,,3",
                                                            "Preboss HPs:-1",
                                                            flood})
        EXPECT_THROW(Cassette::Read(Tapes::About(), Sample() + line), std::invalid_argument) << line;

    // Each text replaces one field and leaves the others as they were. The path becomes part of
    // storage paths, so slashes and dots that lead elsewhere must be refused. 2147483647 still
    // fits an int, so the limit on trophies is narrower than the type.
    for (const char* change : {R"({"path": "../prefs"})", R"({"path": "a/b"})", R"({"cardId1": 0})",
                               R"({"cardId2": 9999})", R"({"cardLevel0": 99})", R"({"cardLevel0": -1})",
                               R"({"critical_mul": 1e9})", R"({"player_wins": -1})", R"({"trophies": 2147483647})"}) {
        CassetteMetadata about = Tapes::About();
        engine::FromJson(change, about);
        EXPECT_THROW(Cassette::Read(about, Sample()), std::invalid_argument) << change;
    }
}

TEST(Recording, TamperedOnesCauseNoErrors) {
    MatchDriver match;
    engine::Random chance(1);
    const int trials = RepeatCount("KORVANE_TAMPERED_RECORDINGS", 300);
    int played = 0;
    for (int trial = 0; trial < trials; ++trial) {
        const std::string text = Mutated(Sample(), chance);
        SCOPED_TRACE(text);
        // Declared outside the try block because the match needs it afterwards. A refusal is a
        // good result and merely ends the trial.
        std::optional<Cassette> cassette;
        try {
            cassette = Cassette::Read(Tapes::About(), text);
        } catch (const std::invalid_argument&) {
            continue;
        }
        ++played;
        match.Start(Tapes::Against(*cassette));
        match.game.Wait(10); // an error in the log fails the test
        EXPECT_EQ(Tapes::BoardOf(false).size(), TowerManager::GetActiveTowerList(false).size());
    }
    // Guards the test itself: of 300 trials, more than 15 and fewer than 150 must be played. Fewer
    // would mean that replay is hardly tried, more that the damage is hardly noticed.
    EXPECT_GT(played, trials / 20);
    EXPECT_LT(played, trials / 2);
}

TEST(Recording, RandomActionsCauseNoErrors) {
    MatchDriver match;
    engine::Random chance(1);
    for (int trial = 0; trial < RepeatCount("KORVANE_NONSENSE_RECORDINGS", 4); ++trial) {
        std::string text;
        for (int line = 0; line < 400; ++line)
            text += fmt::format("{}#{},{}\n", line / 100 - 1, line % 100 / 10, AnyAction(chance));
        MatchDescription duel = MatchDriver::Duel(trial + 1);
        if (trial % 2 == 1) duel.type = MatchType::Coop;
        duel.player.driver = "RandomDriver";
        SCOPED_TRACE(trial);
        Tapes::StartEndless(
            match,
            Tapes::Against(Cassette::Read(Tapes::About(), text + "99#0,Purchase perk:0\nBoss rolls:Golem"), duel));
        match.game.Wait(50); // an error in the log fails the test
        EXPECT_EQ(Tapes::BoardOf(false).size(), TowerManager::GetActiveTowerList(false).size());
        // The player may still be busy after 50 seconds, or have stopped for want of records. Any
        // other reason for stopping means that it gave up on the way.
        EXPECT_TRUE(CassettePlayer::UseAndReady() ||
                    AiManager::Instance()->shutdownReason == ShutdownCode::NoRecordsLeft)
            << "the recording should have played to its end";
    }
}

TEST(Recorder, ThinsOutRefillsAndKnowsItsLimits) {
    MatchDriver match;
    // Counts the kept records that start with the given text. It calls Finish each time, and the
    // test goes on recording afterwards.
    const auto lines = [](std::string_view start) {
        return std::ranges::count_if(CassetteRecorder::Instance()->Finish(MatchResult::Win, "x").records,
                                     [&](const Record& record) { return record.action.starts_with(start); });
    };
    match.Start(MatchDriver::Duel());
    // The same refill is reported about 0.5, 0.9, 3 and 3.5 seconds after the start, and one
    // record of the four is to remain.
    for (const double wait : {0.5, 0.4, 2.1, 0.5}) {
        match.game.Wait(wait);
        CassetteRecorder::RecordAction("Refill:1");
    }
    EXPECT_EQ(lines("Refill"), 1);

    // There are maxBosses + 1 passes, each with a roll before its bonus, but maxBosses - 1 bonuses
    // are kept. The last two passes thus add none, although ShouldRecord stays true until the
    // abort.
    for (int roll = 0; roll <= CassetteMetadata::maxBosses; ++roll) {
        CassetteRecorder::RecordAction("Boss roll:Golem");
        CassetteRecorder::RecordAction("Bonus Rsc:1");
    }
    EXPECT_EQ(lines("Bonus Rsc"), CassetteMetadata::maxBosses - 1);
    EXPECT_TRUE(CassetteRecorder::Instance()->ShouldRecord());
    CassetteRecorder::AbortRecording();
    EXPECT_FALSE(CassetteRecorder::Instance()->ShouldRecord());

    NbGameManager::settings.maxDistToEndToRecord = 1;
    // A new match makes the recorder ready again after the abort above.
    match.Start(MatchDriver::Duel());
    EXPECT_TRUE(CassetteRecorder::Instance()->ShouldRecord());
    match.PlayToEnd();
    EXPECT_FALSE(CassetteRecorder::Instance()->ShouldRecord()) << "the opponent has let creeps through";
}
