#include "engine/platform/Files.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/stakes/Settlement.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/cosmetics/CosmeticReports.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/multiplayer/emotes/EmoteEventManager.h"
#include "game/persistence/files/FileType.h"
#include "game/ui/shell/StandardUIController.h"
#include "tests/battle/match/MatchFromMenu.h"

#include <fstream>
#include <regex>

using namespace TDCore;

namespace {

using History = MatchFromMenu;

std::filesystem::path File() { return FileTypes::Path(FileType::History); }

TEST_F(History, ListsNewestMatchesFirst) {
    StandardUIController::Instance()->OpenWindow("menu/BattleHistory");
    game.Wait(0.5);
    EXPECT_TRUE(VisibleMatch::Shows("NoMatches"));
    EXPECT_EQ(reported.at("menu").type, "match_history");

    Player().SetTotalTrophyAmount(1000);
    Player().CheckCurrentArena();
    NbGameManager::settings.showRateDialog = 5000;
    EnterDuel();
    const MatchDescription won = GameController::match;
    GameControl::AddUnitTowerDamage(won.player.deck[1].id, 1, true);
    GameControl::AddUnitTowerDamage(won.player.deck[0].id, 2, true);
    GameControl::LostLife(1, true);
    GameControl::LostLife(3, false);
    const int gained = Settlement::Last().trophyChange;
    ReturnToMenu();
    EnterDuel();
    GameControl::Surrender();
    const int lost = Settlement::Last().trophyChange;
    ReturnToMenu();

    MatchData together = MatchHistoryFile::ReadNewest(2).at(1);
    EXPECT_EQ(together.player.life, 2);
    EXPECT_EQ(together.player.trophies, 1000 + gained);
    together.type = MatchType::MultiplayerCoop;
    together.waveCount = 17;
    together.player.towerPerks[0] = 17;
    together.opponent.towerIDs = {4711, 3};
    together.opponent.towerLevels.clear();
    MatchHistoryFile::AppendMatchHistory(together);

    Tap("Header/More");
    NbPlayTests::ClickButtonWithText(game, "Battle history");
    game.Wait(1);
    ExpectSoundScreen();
    EXPECT_FALSE(VisibleMatch::Shows("NoMatches"));
    EXPECT_EQ(game.TextOf("Match0/Banner/Wave"), "Wave 17");
    EXPECT_FALSE(VisibleMatch::Shows("Match0/Player/Hearts"));
    EXPECT_TRUE(VisibleMatch::Shows("Match0/Player/Deck/Slot1/SkillPlate"));
    EXPECT_EQ(game.TextOf("Match1/Banner/Result"), "Defeat");
    EXPECT_LT(lost, 0);
    EXPECT_EQ(game.TextOf("Match1/Banner/Change"), std::to_string(lost));
    EXPECT_EQ(game.TextOf("Match2/Banner/Change"), fmt::format("+{}", gained));
    EXPECT_EQ(game.TextOf("Match2/Opponent/Name"), won.opponent.name);
    EXPECT_EQ(game.TextOf("Match2/Player/Name"), "You");
    EXPECT_EQ(game.TextOf("Match2/Player/Deck/Slot1/Share/Label"), "67%");
    EXPECT_EQ(game.TextOf("Match2/Player/Deck/Slot2/Share/Label"), "34%");
    EXPECT_TRUE(VisibleMatch::Shows("Match2/Player/Deck/Slot1/Share/Best"));
    EXPECT_FALSE(VisibleMatch::Shows("Match2/Player/Deck/Slot2/Share/Best"));
}

TEST_F(History, DiskErrorKeepsTheWin) {
    std::filesystem::create_directory(File());
    EnterDuel();
    GameControl::LostLife(3, false);
    WaitForResults();
    game.WaitUntil([] { return VisibleMatch::ShowsText("No Disk Space"); });
    EXPECT_EQ(Player().WinCount(), 1);
}

TEST(HistoryFile, SurvivesSeparatorsAndCutOffRecords) {
    GameDriver game;
    for (int wave = 1; wave <= 600; ++wave) {
        if (wave == 599) std::ofstream(File(), std::ios::app) << R"({"assigned":tr)";
        ASSERT_TRUE(MatchHistoryFile::AppendMatchHistory(
            {.assigned = true, .type = MatchType::Coop, .waveCount = wave, .opponent = {.name = "~x~"}}));
    }
    const std::string text = engine::ReadFile(File()).bytes;
    EXPECT_TRUE(text.starts_with(R"({"assigned":true,"type":5,"result":0,"playerName":"","opponentName":"\u007ex)"));
    EXPECT_TRUE(text.ends_with(R"("opponentAvatar":0}~)"));

    const std::vector<MatchData> newest = MatchHistoryFile::ReadNewest(50);
    ASSERT_EQ(newest.size(), 50u);
    for (int wave = 600; const MatchData& record : newest) EXPECT_EQ(record.waveCount, wave--);
    EXPECT_EQ(newest[0].opponent.name, "~x~");
}

// ---------------------------------------------------------------- analytics and the rating prompt

using AfterMatch = MatchFromMenu;

bool Matches(const std::string& text, const char* pattern) { return std::regex_match(text, std::regex(pattern)); }

TEST_F(AfterMatch, AnalyticsReportStartAndEnd) {
    Player().SetCurrentEmotes({3, -1});
    EnterDuel();
    const PlayerStat start = reported.at("game");
    EXPECT_EQ(start.type, "new");
    EXPECT_EQ(start.type2, "a_0_b_0_c_0_-1_-1_-1_-1_-1");
    // The handicap at the end is -1.0, because the opponent is a replay.
    EXPECT_PRED2(Matches, start.gameMode, R"(A(_[0-9]+){10}_B(_[0-9]+){10}_C_n_n_D_n_n_E_n_n_a_-1\.0)");
    EXPECT_PRED2(Matches, start.gameMode2, "_F_-1_U_[0-9a-z]{8}_AI_[01]{3}");
    EXPECT_PRED2(Matches, start.bossInfo, "emotes_3_-1_.*avatar_[0-9]+");
    EXPECT_PRED2(Matches, start.endState, "bestroster(_[0-9]+){10}");

    GameControl::LostLife(3, false);
    const PlayerStat end = reported.at("game_completion");
    EXPECT_EQ(end.endState, "success");
    EXPECT_EQ(end.moves, 0) << "should be the trophies before the match";
    EXPECT_PRED2(Matches, end.gameMode, R"(.*_C_1_1_D_1_1_E_n_n_V_[0-9]\.[0-9]{2}_W_.*)");
    EXPECT_PRED2(Matches, end.gameMode2, "_F_-1_U_[0-9a-z]{8}_0__AI_[01]_G(_0){10}_H(_0){10}_AI_[01]{3}");
    EXPECT_FALSE(end.bossInfo.empty());
}

TEST_F(AfterMatch, AnalyticsReportEmotes) {
    Player().UnlockEmote(7, false);
    Report::EmoteBought(80, 7);
    EXPECT_PRED2(Matches, reported.at("currency_grant").endState, "6_0_7_1(_-?[0-9]+_0){18}");

    EnterDuel();
    EmoteEventManager::SendEmote(7, true);
    EXPECT_EQ(reported.at("use_emote").gameMode, "new");
}

TEST_F(AfterMatch, FullReplayIsNotCountedForHeuristicBot) {
    Player().HeuristicAITakesOverRecording = true;
    NbGameManager::settings.newAiMinTrophy = 1000;
    EnterDuel();
    GameControl::LostLife(3, false);
    EXPECT_PRED2(Matches, reported.at("game_completion").gameMode2, ".*_AI_010");
}

TEST_F(AfterMatch, OnlyAdvancedWinnersAreAskedToRate) {
    NbGameManager::settings.dailyChestUnlocks = 0; // otherwise a chest would be shown first
    const auto isAskedAfter = [&](bool win, int fromTrophies) {
        NbGameManager::settings.showRateDialog = fromTrophies;
        EnterDuel();
        GameControl::LostLife(3, !win);
        // Runs the rating check separately, because the driver hides the windows of the menu's own checks.
        WaitForResults();
        const bool wasPleased = std::exchange(RatingPrompt::checkRateOnReturnToMenu, false);
        ReturnToMenu();
        RatingPrompt::checkRateOnReturnToMenu = wasPleased;
        StartupCheck::Run(StartupCheck::Step::RateDialog, StartupCheck::Step::RateDialog);
        game.Wait(1);
        return VisibleMatch::Shows("Question/Later");
    };
    EXPECT_FALSE(isAskedAfter(true, 1000));
    EXPECT_FALSE(isAskedAfter(false, 0));
    ASSERT_TRUE(isAskedAfter(true, 0));
    Tap("Question/Later");
    EXPECT_FALSE(isAskedAfter(true, 0)) << "'Later' should postpone the question to another day";
}

} // namespace
