#include "game/battle/match/MatchReports.h"
#include "game/analytics/PlayerStat.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>
#include <map>
#include <regex>

namespace {

/// The last event with each value of `counter`.
std::map<std::string, PlayerStat> sent;

void Keep(const PlayerStat& stat, const std::string&) { sent.insert_or_assign(stat.counter, stat); }

void ExpectColumns(const std::string& text, const std::string& columns) {
    EXPECT_TRUE(std::regex_match(text, std::regex(columns))) << text << "\ndoesn't match\n" << columns;
}

// The format of these strings mustn't change.
TEST(MatchReports, KeepTheirColumns) {
    const std::string decks = R"(A(_\d+_\d+){5}_B(_\d+_\d+){5})", crits = R"(_V_\d\.\d\d_W_\d\.\d\d)",
                      bot = R"(_a_(-1\.0|\d\.\d\d))", both = R"(_\d+_\d+)", search = R"(_F_-?\d+(_U_\w+)?(_\d+_)?)",
                      course =
                          R"(new_I_-?\d+_J_\d+_K)" + both + "_L" + both + R"(_M(_-?\d+){6}_N)" + both + R"((_b_\d+)?)";
    const std::string closeness = R"(_P_\d+_Q)" + both + R"(_R_\d+\.\d_\d+\.\d_S_\d+_T_\d+_X_\d+)",
                      purchases = R"(_G(_\d+){10}_H(_\d+){10})", conditions = R"(a_0_b_[01]_c_\d+(_-?\d+){5})";
    GameDriver game;
    game.StartGame();
    PlayerStat::onSendPlayerStat.Subscribe(&Keep);
    MatchSetup::CreateOpponent(MatchType::New);
    MatchEntry::StartGame();
    ExpectColumns(sent["game"].gameMode, decks + "_C_n_n_D_n_n_E_n_n" + bot);
    ExpectColumns(sent["game"].gameMode2, search + "_AI_[01]{3}");
    ExpectColumns(sent["game"].type2, conditions);
    ExpectColumns(sent["currency_grant"].gameMode, R"(-?\d+_0_-?\d+_0_0)");

    game.WaitUntil(TDCore::GameControl::IsGamePlaying, 30);
    TDCore::GameControl::EndGame(MatchResult::Win);
    const PlayerStat& end = sent["game_completion"];
    ExpectColumns(end.type, course);
    ExpectColumns(end.type2, closeness + R"(_Y_-?\d+_a_0_Z(_\d+_\d+){5}(_-?\d+){5})");
    ExpectColumns(end.gameMode, decks + R"(_C_\d+_\d+_D_\d+_\d+_E_n_n)" + crits + bot);
    ExpectColumns(end.gameMode2, search + R"(_AI_-?\d+)" + purchases + "_AI_[01]{3}");
    EXPECT_EQ(end.endState, "success");

    Report::TrackReportGameInfo("Ben_50", "cheat/_");
    const PlayerStat& report = sent["report_user"];
    ExpectColumns(report.type, course);
    ExpectColumns(report.type2, closeness + "_" + conditions);
    ExpectColumns(report.gameMode, decks + crits + bot + R"(_AI_-?\d+)");
    ExpectColumns(report.gameMode2, search + purchases);
}

} // namespace
