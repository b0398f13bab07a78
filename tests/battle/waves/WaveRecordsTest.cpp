/*
 * Checks what a match leaves behind in the player's saved data: coop tickets and boss records. The
 * matches are entered through the menu's own steps, so that the opponent and the stakes are set up
 * as in real play. The ticket test spans several sessions that share one save, while the others
 * read the data in the session that changed it.
 */
#include "game/battle/match/stakes/MatchEntry.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/CounterFields.h"
#include "tests/battle/waves/Waves.h"
#include "tests/persistence/SavedGame.h"

#include <gtest/gtest.h>

using namespace TDCore;

namespace {

/// Starts a match from the menu and plays until its first wave.
void Enter(GameDriver& game, MatchType type) {
    game.StartGame();
    MatchSetup::CreateOpponent(type);
    MatchEntry::StartGame();
    // Longer frames get through the wait with fewer of them.
    game.frameSeconds = 0.1;
    game.WaitUntil(GameControl::HasGameStarted, 30, "the first wave");
}

TEST(WaveRecords, CoopTicketsAreSavedEachWave) {
    SavedGame saved;
    saved.PlayFromFirstFrame([](GameDriver& game) {
        game.StartGame();
        // Starts from a number other than zero, so that the last session shows whether tickets are
        // added to the saved ones or replace them.
        PlayerPrefsHandler::SetGoalTarget(7);
    });
    saved.PlayFromFirstFrame(
        [](GameDriver& game) {
            Enter(game, MatchType::Coop);
            Waves::Manager().tables = {};
            game.WaitUntil([] { return Waves::KillAll(), SpawnManager::GetCurrentWaveIndex() == 2; }, 60,
                           "the third wave");
            // Completes the pending saves before the session ends in a crash, which gives the game
            // no chance to save on exit.
            PendingSaves::Finish();
        },
        SavedGame::End::Crash);
    saved.Play([](GameDriver&) { EXPECT_EQ(PlayerPrefsHandler::GoalTarget(), 7 + 3); });
}

TEST(WaveRecords, CoopTicketsNeverDecrease) {
    GameDriver game;
    Enter(game, MatchType::Coop);
    SpawnManager& manager = Waves::Manager();
    for (int wave = 1, before = 0; wave < 60; ++wave) { // past the end of the table
        manager.SetCurrentWaveIdx(wave);
        const int paid = PlayerPrefsHandler::GoalTarget();
        EXPECT_GE(paid, before) << wave;
        // The tickets of a wave are the match's total up to then, not the gain of that wave alone,
        // which is why they equal the player's counter.
        EXPECT_EQ(manager.coop.GetCoopWaveTickets(wave), paid) << "the results should show the same number";
        before = paid;
    }
}

TEST(WaveRecords, OnlyOwnBossesCount) {
    GameDriver game;
    Enter(game, MatchType::New);
    const UnitCreep& king = *UnitCreep::FindTemplate("Boss_King");
    const auto meet = [&](bool isPlayer) {
        return Waves::Manager().factory.Spawn(king, {}, 0, *Path::OfSide(isPlayer));
    };
    meet(true)->Destroyed(true);
    // Removes the boss without a kill, so it counts as seen only.
    meet(true)->DestroyCreepObject(0, true);
    meet(false)->Destroyed(true);
    // Fails with an exception if the boss has no record at all.
    const auto& records = UserData::Instance()->userDataInfo.counters.userRecords.AllBossRecords.at(king.prefabID);
    // The player met two bosses and killed one. The opponent's boss adds to neither count,
    // although it was killed too.
    EXPECT_EQ(records.GetTimesSeen(0), 2);
    EXPECT_EQ(records.GetTimesKilled(0), 1);
}

} // namespace
