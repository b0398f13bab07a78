/*
 * Checks what follows the end of a match: the banner, the bot's silence, the lost bet with its
 * rematch, the saved history and the damage statistics. Some tests start a match directly through
 * a driver, while those about bets and history enter a duel as the game itself would, since they
 * depend on its match data and saving.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/waves/bosses/Boss.h"
#include "game/core/scenes/TimescaleManager.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/opponents/library/CassetteFinder.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileType.h"
#include "tests/battle/screens/VisibleMatch.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

// The order matters: the opponent must be found and the bet written into the shared match before
// StartGame. It returns once the duel is ready to play.
void EnterOwnDuel(GameDriver& game, int bet = 0) {
    MatchSetup::CreateOpponent(MatchType::New);
    game.WaitUntil([] { return !CassetteFinder::IsSearching(); });
    GameController::match.arena.betAmount = bet;
    MatchEntry::StartGame();
    game.WaitUntil(GameControl::IsReady, 30);
}

} // namespace

TEST(MatchEnd, ShowsAtUsualSpeed) {
    VisibleMatch match;
    TimescaleManager::Instance()->SetTemporaryTimescale(20, 10);
    match.game.PlayFrames(3);
    // Stops here unless the speed really rose, as the banner would prove nothing otherwise.
    ASSERT_EQ(engine::Time::Scale(), 20);
    GameControl::EndGame(MatchResult::Win);
    match.game.Wait(1);
    EXPECT_TRUE(match.Shows("EndBanner"));
}

TEST(MatchEnd, SilencesBotDuringBossRoll) {
    MatchDescription duel = MatchDriver::Duel();
    duel.opponent.driver = "GoapManager";
    VisibleMatch match(VisibleMatch::Waves::Come, duel);
    // The match is over before the rolls begin. A bot that still talked would stay silent through
    // all 300 with a chance of 0.96 to the power of 300, about 5 in a million.
    GameControl::Surrender();
    // If the bot still talked, it would complain about one roll in 25.
    for (int roll = 0; roll < 300; ++roll) onCloseNextBossWindowE(0, Boss());
    match.game.PlayFrames();
}

TEST(MatchEnd, ShowsLostBetAndOffersRematch) {
    GameDriver game;
    game.StartGame();
    // The lookup answers "1" whatever it is asked, which turns the option on for this run.
    Experiments::Apply({{.experiment = "A", .stringname = "enablePlayAgain"}}, [](const std::string&) { return "1"; });
    EnterOwnDuel(game, 40);
    // A copy, because the rematch fills the same shared match again.
    const std::string rival = GameController::match.opponent.name;
    GameControl::Surrender();
    game.Wait(7);
    EXPECT_EQ(game.TextOf("Rewards/Coins"), "-40");
    game.Tap("Rematch");
    // The finished match may still count as ready, so the wait also asks for one that isn't over.
    game.WaitUntil([] { return GameControl::IsReady() && !GameControl::IsGameOver(); }, 60);
    EXPECT_EQ(GameController::match.type, MatchType::Rematch);
    EXPECT_EQ(GameController::match.opponent.name, rival);
}

TEST(MatchEnd, IsAddedToHistoryOnceAfterSaving) {
    GameDriver game;
    game.StartGame();
    EnterOwnDuel(game);
    GameControl::Surrender();
    const std::filesystem::path file = FileTypes::Path(FileType::History);
    // There is no file yet, but the match can already be read: ReadNewest also includes matches
    // that wait to be saved.
    EXPECT_FALSE(std::filesystem::exists(file));
    ASSERT_EQ(MatchHistoryFile::ReadNewest(9).size(), 1u);

    // As if the last run had stopped after writing the match to the file, but before removing it from the prefs.
    MatchHistoryFile::AppendMatchHistory(MatchHistoryFile::ReadNewest(1).front());
    // The match is now both in the file and among the waiting ones, and must be listed once.
    EXPECT_EQ(MatchHistoryFile::ReadNewest(9).size(), 1u);
    MatchHistoryFile::AddWithNextSave(MatchData());
    const auto size = std::filesystem::file_size(file);
    // The first Finish must not write the match that the file already holds, so the size stays.
    // The second appends the MatchData queued after it, which makes two entries.
    PendingSaves::Finish();
    EXPECT_EQ(std::filesystem::file_size(file), size);
    PendingSaves::Finish();
    EXPECT_GT(std::filesystem::file_size(file), size);
    EXPECT_EQ(MatchHistoryFile::ReadNewest(9).size(), 2u);
}

TEST(MatchEnd, CountsTowerFormsApartIfAsked) {
    MatchDriver match;
    match.Start(MatchDriver::Duel());
    UnitTower& tower = match.Build(3, 0);
    tower.isSuperSaiyan = true;
    for (const bool apart : {false, true}) {
        GameControl::Instance()->RecordAltVersionsInTests = apart;
        GameControl::AddUnitTowerDamage(tower, 5, true);
    }
    // The damage is first recorded under card 3, then under 3 + 2000 for the tower's changed form.
    EXPECT_EQ(GameControl::Instance()->statistics.CardsOf(true), (std::vector{3, 2003}));
}
