/*
 * Plays a duel between two devices in a child process and then, in the parent, opens the saves
 * that it left behind. The parent learns of failures in the duel through the exit status alone.
 * The later visits use the account from a second device and check when the win is counted.
 */
#include "game/battle/match/GameControl.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/persistence/record/UserData.h"
#include "tests/accounts/AccountGame.h"
#include "tests/multiplayer/Device.h"

#include <sys/wait.h>

using TDCore::GameControl;

/// Hanna's game is closed during a duel. Gustav wins it, but the last upload of his progress is from its beginning.
TEST_F(AccountSync, SecondDeviceCannotLoseWonDuel) {
    SavedGame &hanna = first, &gustavsOther = second;
    const auto hannasFolder = hanna.File("").parent_path().parent_path();
    // Otherwise the child would inherit buffered output and could print it a second time.
    std::fflush(nullptr);
    const pid_t duel = fork(); // so that the games below don't inherit Gustav's sign-in
    if (duel == 0) {
        Device::PlayBoth({.hostMayDie = true, .hostsData = hannasFolder}, [](Device& device) {
            GameDriver& game = device.game;
            if (!device.isHost) {
                MenuPlayer gustav(game, false);
                gustav.SignIn("Create");
                gustav.CloseWindows();
                game.frameSeconds = engine::Time::FixedStep();
            }
            device.WaitForOther();
            // The host asks for the duel half a second before the guest.
            game.Wait(device.isHost ? 1 : 1.5);
            game.Tap("Battle/Start");
            device.WaitForBoards();
            if (device.isHost) device.Die();
            // The guest can finish the match only after it has taken over the role of the host
            // that died.
            game.WaitUntil(&RemoteCalls::IsMaster);
            GameControl::LostLife(3, false);
            game.WaitUntil(&GameControl::IsGameOver);
            EXPECT_TRUE(GameControl::HasPlayerWon());
        });
        // Leaves without returning into the test runner, which would go on with the remaining
        // tests in the child too. The status is 1 after a failure.
        _exit(HasFailure());
    }
    int status = 0;
    waitpid(duel, &status, 0);
    ASSERT_EQ(status, 0);
    On(gustavsOther, [](MenuPlayer& gustav) {
        gustav.SignIn();
        gustav.KeepCloudProgress();
        EXPECT_NE(NbPrefs::GetString("UnsettledDuels"), "");
    });
    daysLater = 1;
    const auto expectWins = [](SavedGame& machine, int wins) {
        On(machine, [&](MenuPlayer& player) {
            player.game.Wait(6);
            EXPECT_EQ(Player().WinCount(), wins);
        });
    };
    // The order is part of the test: Gustav's win is still missing on his first visit and must be
    // there once Hanna's game has run again.
    expectWins(gustavsOther, 0);
    expectWins(hanna, 0);
    expectWins(gustavsOther, 1);
    daysLater = 0;
}
