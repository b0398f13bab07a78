/*
 * Plays two people who become friends through a link, play together, withdraw an invitation, claim
 * a referral and end the friendship. In the first two tests both players run the same steps at
 * once: `isHost` picks Hanna's or Gustav's side, and `WaitForOther` is where the two meet before
 * either goes on, so both sides must reach the same meetings in the same order. The last test runs
 * one game at a time against a shared server and carries state from run to run in the saved games,
 * so its runs depend on the ones before them.
 */
#include "engine/window/Window.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/economy/Rewards.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/social/referrals/DynamicLinks.h"
#include "game/social/referrals/Referrals.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/links/IncomingLinks.h"
#include "tests/multiplayer/Device.h"
#include "tests/persistence/SavedGame.h"
#include "tests/social/SocialGame.h"
#include "tests/support/RepeatCount.h"
#include "tests/support/RunningServer.h"

#include <gtest/gtest.h>

using namespace SocialGame;

namespace {

/// Hanna invites Gustav, who joins and gives up at once. Both come back to the Social page.
void PlayTogether(Device& device, const char* inviteButton) {
    GameDriver& game = device.game;
    if (device.isHost) {
        OpenPopup(game, "Gustav7");
        game.Tap(inviteButton);
    } else {
        Await(game, "Row of Hanna7/Actions/Join");
        game.Wait(0.5);
        game.Tap("Row of Hanna7/Actions/Join");
    }
    device.WaitForBoards();
    EXPECT_TRUE(GameController::IsInCustomMatch());
    EXPECT_EQ(GameController::match.opponent.name, device.isHost ? "Gustav7" : "Hanna7");
    if (!device.isHost) TDCore::GameControl::Surrender();
    // Gives the guest's surrender time to reach the host. After a duel the host then finds the
    // match over and skips its own surrender.
    game.Wait(1);
    if (!TDCore::GameControl::IsGameOver()) TDCore::GameControl::Surrender(); // co-op goes on without the partner
    Await(game, "Options/Continue");
    EXPECT_FALSE(engine::SceneManager::FindObject("Hud/Popup"))
        << "the results already say that the opponent has given up";
    game.Wait(0.5);
    game.Tap("Options/Continue");
    game.WaitUntil([] { return StandardUIController::MainMenuActive() && !OverrideFader::IsRunning(); }, 20,
                   "the menu");
    OpenPage(game);
    device.WaitForOther();
}

void BecomeFriendsByLink(Device& device) {
    GameDriver& game = device.game;
    TakeName(game, device.isHost ? "Hanna7" : "Gustav7");
    OpenPage(game);
    if (device.isHost) {
        game.Tap("InvitationsTab");
        game.PlayFrames(3);
        game.Tap("Buttons/Share");
        game.Wait(0.5);
        Picture(game, "share");
        game.Tap("Buttons/Copy");
        AwaitText(game, "Shared successfully!");
        game.Tap("FriendsTab");
    }
    // Both sides hand over their clipboard here. The host has copied its link by now, so the guest
    // receives that link, and the host ignores what it gets in return.
    const std::string link = device.WaitForOther(engine::Window::Clipboard());
    if (device.isHost) {
        AwaitRow(game, "Gustav7", "Incoming Request");
        game.Tap("Row of Gustav7/Actions/Accept");
    } else {
        TypeAndAdd(game, link);
    }
    AwaitRow(game, device.isHost ? "Gustav7" : "Hanna7", "Online");
    device.WaitForOther();
}

int CardsOwned() {
    int count = 0;
    // A locked card counts as nothing, and an unlocked one as itself plus its spare copies: with 4
    // copies it adds 5. So the sum grows both when a card is unlocked and when copies arrive.
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        count += card->IsLocked() ? 0 : 1 + card->CardCount();
    return count;
}

} // namespace

TEST(TwoFriends, MeetByLinkDuelAndEarnChest) {
    Device::PlayBoth({.overServer = true}, [](Device& device) {
        GameDriver& game = device.game;
        BecomeFriendsByLink(device);
        PlayTogether(device, "InviteDuel");

        // These amounts decide the order on the leaderboard below: 500 puts the guest in first
        // place, and 30 puts Hanna in third, behind the bot.
        Player().SetTotalTrophyAmount(device.isHost ? 30 : 500);
        if (!device.isHost) TakeName(game, "Gustavo7");
        if (device.isHost) {
            AwaitRow(game, "Gustavo7", "Online");
            Await(game, "InvitationsTab/Badge");
            game.Tap("InvitationsTab");
            game.Wait(0.6);
            Picture(game, "invitations");
            const int before = CardsOwned();
            game.Tap("ClaimReferrals");
            EXPECT_GT(CardsOwned(), before);
            EXPECT_EQ(Referrals::ClaimedCount(), 1);
            // A second claim must find nothing, since the one referral has already been paid.
            EXPECT_EQ(Referrals::ClaimReferrals(), 0);
        }
        device.WaitForOther();
        if (device.isHost) return; // Hanna is still opening her chest
        game.Tap("ToLeaderboard");
        AwaitText(game, "Tollo"); // the bot behind the second player
        EXPECT_EQ(game.TextOf("Place1/First/Name"), "Gustavo7");
        EXPECT_EQ(game.TextOf("Place3/First/Name"), "Hanna7");
        EXPECT_EQ(engine::SceneManager::FindObject("Place5"), nullptr) << "Gustav's old name must have left the board";
    });
}

TEST(TwoFriends, WithdrawInvitationThenPlayCoop) {
    Device::PlayBoth({.overServer = true}, [](Device& device) {
        GameDriver& game = device.game;
        BecomeFriendsByLink(device);
        if (device.isHost) {
            OpenPopup(game, "Gustav7");
            Picture(game, "friend");
            game.Tap("InviteDuel");
            AwaitText(game, "You have invited Gustav7");
        } else {
            Await(game, "Row of Hanna7/Actions/Join");
            AwaitText(game, "Hanna7 is inviting you to a PvP battle!");
        }
        // The host may cancel only after the guest has seen the invitation. Otherwise it could
        // vanish before the guest's checks above.
        device.WaitForOther();
        if (device.isHost) {
            game.Wait(0.5);
            Picture(game, "waiting");
            game.Tap("FindingOpponent(Clone)/Cancel");
            game.Wait(1);
            OpenPage(game);
        } else {
            // Hanna is the guest's only friend, so she is the first entry. `at` would throw if the
            // list were empty.
            game.WaitUntil([] { return !Friends().Everybody().at(0).HasInvite(); }, 30, "the withdrawal");
        }
        // The guest must have seen the withdrawal before the next invitation goes out, or the new
        // one could keep `HasInvite` true and the wait above would miss the change.
        device.WaitForOther();
        PlayTogether(device, "InviteCoop");

        game.Tap("ToLeaderboard");
        game.Wait(0.5);
        game.Tap("RunsTab");
        Await(game, "Place1/Below/Second/Name");
        // Joining the names checks both players and their order in one comparison: the host comes
        // first.
        EXPECT_EQ(game.TextOf("Place1/First/Name") + game.TextOf("Place1/Below/Second/Name"), "Hanna7Gustav7");
        if (device.isHost) Picture(game, "coop-board");
        device.WaitForOther();
    });
}

/// Each round kills the game three times, shortly after a tap.
TEST(TwoFriends, AgreeAfterKillsOnceTapIsRepeated) {
    const RunningServer server({.options = {"--address-share", "1000"}});
    // Must be set before the first game starts. It also makes `GameDriver::WaitUntil` more
    // patient, because answers from a server take real time.
    setenv("KORVANE_SERVER", server.address.c_str(), 1);
    // Runs one session of a saved game: starts it, opens the Social page, waits for the
    // connection, takes the steps and then ends the game by quitting or crashing.
    const auto play = [](SavedGame& saved, SavedGame::End end, const std::function<void(GameDriver&)>& steps) {
        saved.PlayFromFirstFrame(
            [&](GameDriver& game) {
                game.StartGame();
                OpenPage(game);
                game.WaitUntil([] { return Friends().GetConnection() == NbPhotonFriends::Connection::Reached; }, 60);
                game.Wait(1);
                steps(game);
            },
            end);
    };
    using enum SavedGame::End;
    // Anna keeps the same saved game through all rounds, while each round brings a fresh newcomer.
    // So her claimed referrals add up, but her friend list must be empty again when a round ends.
    SavedGame anna;
    // Only used in runs that end normally, since a kill could lose the note.
    const auto noteCards = [] { NbPrefs::SetInt("cardsBefore", CardsOwned()); };
    play(anna, Quit, [&](GameDriver& game) {
        TakeName(game, "Annika7");
        noteCards();
    });

    // Stops at the first failure, because later rounds build on the state that Anna's game was
    // left in.
    for (int round = 0; round < RepeatCount("KORVANE_FRIEND_KILL_ROUNDS", 2) && !HasFailure(); ++round) {
        const std::string name = fmt::format("Newcomer{}", round);
        // Varies the moment of the kill. Rounds 0, 1, 2 and 3 give 1, 4, 7 and 2 frames, and eight
        // rounds cover every count from 0 to 7.
        const int frames = (round * 3 + 1) % 8;
        SavedGame newcomer;
        play(newcomer, Quit, [&](GameDriver& game) {
            TakeName(game, name);
            // Leaves the link for the game to pick up, as if the newcomer had opened it. Nothing
            // is typed, yet the request must go out.
            services::IncomingLinks::Leave(DynamicLinks::CreateDynamicLink({{"friend", "Annika7"}}));
            AwaitRow(game, "Annika7", "Outgoing Request");
            Player().SetTotalTrophyAmount(500);
            game.Wait(1);
        });
        const auto accept = [&](GameDriver& game) {
            OpenPopup(game, name);
            game.Tap("Answers/Accept");
        };
        play(anna, Crash, [&](GameDriver& game) {
            AwaitRow(game, name, "Incoming Request");
            accept(game);
            game.PlayFrames(frames);
        });
        play(anna, Crash, [&](GameDriver& game) {
            Await(game, "Row of " + name);
            // The kill may have come before or after the friendship was saved. The tap is repeated
            // only if it was lost.
            if (Record().friendPhotonIDs.empty()) accept(game);
            Await(game, "InvitationsTab/Badge");
            game.Wait(0.5);
            game.Tap("InvitationsTab");
            game.Wait(0.5);
            game.Tap("ClaimReferrals");
            // Kills the game in the very frame of the claim or one frame later: round 0 plays one
            // more frame, round 1 none.
            game.PlayFrames(frames % 2);
        });
        // Whichever side of the save the kills fell on, the newcomer must have exactly one friend,
        // not a duplicate from the repeated tap.
        play(newcomer, Quit, [](GameDriver&) { EXPECT_EQ(Record().friendPhotonIDs.size(), 1u); });
        play(anna, Quit, [&](GameDriver& game) {
            Await(game, "Row of " + name);
            // Must be read before the claim below, which can add cards itself. If the cards
            // survived the kill, the claim must have survived too and nothing is left to pay. If
            // they didn't, the referral must still be open. A reward paid twice or lost would
            // break one of these checks.
            const bool wasPaid = CardsOwned() > NbPrefs::GetInt("cardsBefore");
            EXPECT_EQ(Referrals::ClaimReferrals(), wasPaid ? 0 : 1);
            EXPECT_EQ(Referrals::ClaimedCount(), round + 1);
        });
        play(anna, Crash, [&](GameDriver& game) {
            Await(game, "Row of " + name);
            Remove(game, name);
            game.PlayFrames(frames);
        });
        play(anna, Quit, [&](GameDriver& game) {
            // As with the acceptance, the removal is repeated only if the kill undid it.
            if (!Record().friendPhotonIDs.empty()) Remove(game, name);
            game.WaitUntil([] { return Record().friendPhotonIDs.empty() && Friends().Everybody().empty(); }, 30);
            // The next round needs a new starting count, since this one's reward would otherwise
            // look like the next payment.
            noteCards();
        });
        play(newcomer, Quit,
             [](GameDriver&) { EXPECT_TRUE(Record().friendPhotonIDs.empty() && Friends().Everybody().empty()); });
    }
}
