/*
 * Lets one device play an unfair stranger and the other an honest player, who must still get a
 * match with a bot, lose nothing by it and not meet that stranger again right away. The host is
 * the honest player and the guest plays the trick. For tricks before the match the stranger's room
 * exists first or the stranger joins the player's; for tricks within a match BeginMatch makes the
 * stranger open the room. WaitForOther keeps this order, so both devices must call it equally
 * often. Later tests cover a cheater, an early surrender and a start in the background.
 */
#include "engine/scene/Scene.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchResult.h"
#include "game/battle/match/history/MatchHistoryFile.h"
#include "game/battle/match/stakes/CoopEntries.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/Matchmaking.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/lobby/PlayerProperties.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/multiplayer/lobby/RoomSyncListener.h"
#include "game/multiplayer/screens/MatchStart.h"
#include "game/persistence/record/UserData.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RepeatCount.h"

#include <gtest/gtest.h>

using namespace services::realtime;
using TDCore::GameControl;

namespace {

/// What an unfair stranger from the public search does.
enum class Trick {
    // The order matters, as tricks are compared with < and >=. Those before NeverBegins don't
    // agree to a match, those from ClaimsVictory on spoil a match that has begun, and those from
    // CallsOneWave on take the player longest to notice. NameOfTrick lists its names in the same
    // order.
    StaysMute,
    Leaves,
    NeverBegins,
    NeverBeginsCoop,
    ClaimsVictory,
    EndsCoop,
    CallsOneWave,
    CallsEmptyWaves,
    StaysAway
};
bool IsCoop(Trick trick) { return trick == Trick::NeverBeginsCoop || trick == Trick::EndsCoop; }

constexpr int trophies = 100;
// Ten minutes, or 600 seconds, pass between two rounds of a trick, so that the player accepts the
// stranger again.
constexpr float secondsWithoutStrangers = 10 * 60;

void KeepRoom(GameDriver& game, Trick trick) {
    // The device may still be in the room of the last match, so it leaves that one first and waits
    // until a new one can be created.
    RoomClient::Instance().LeaveRoom(false);
    game.WaitUntil(&NbPhotonManager::IsReadyToCreateRoom);
    if (IsCoop(trick))
        RoomClient::Instance().CreateRoom(
            RoomKeys::DefaultLobby, "", {},
            {{RoomKeys::CoopKey, std::string("true")}, {RoomKeys::ArenaKey, std::string("random")}},
            {RoomKeys::CoopKey});
    else
        RoomClient::Instance().CreateRoom(RoomKeys::CustomGameLobbyName, "", {}, {{RoomKeys::TrophyKey, trophies}},
                                          {RoomKeys::TrophyKey});
    // Callers tell the other device to search right after this, so the room must exist by then.
    game.WaitUntil([] { return RoomClient::Instance().IsInRoom(); });
}

void SpoilMatch(Device& device, Trick trick) {
    RoomClient& client = RoomClient::Instance();
    const auto isPlayerThere = [&] { return client.OtherPlayer() != nullptr; };
    PlayerProperties::Publish({.deck = {{0}, {1}, {2}, {3}, {5}}, .trophies = trophies});
    // The stranger who leaves opens no room. It lets the player open one, joins it two seconds
    // after both are ready, and goes as soon as it sees the player.
    if (trick != Trick::Leaves) KeepRoom(device.game, trick);
    device.WaitForOther();
    if (trick == Trick::Leaves) {
        device.game.Wait(2);
        client.JoinRandomRoom(RoomKeys::CustomGameLobbyName, "", {});
    }
    device.game.WaitUntil(isPlayerThere);
    if (trick == Trick::Leaves) client.LeaveRoom(false);
    // StaysMute and Leaves end here. The other two go on and agree to the match.
    if (trick < Trick::NeverBegins) return;
    RoomSyncListener::Instance()->Cleanup();
    RoomSyncListener::Instance()->Listen();
    RoomSyncListener::Instance()->SyncRoomInformation(
        [] {
            // Reports the game as loaded although nothing here loads it. The player then waits for
            // a match that doesn't begin.
            RoomClient::Instance().SetOwnProperties({{"gameLoaded", true}});
        },
        [] { ADD_FAILURE() << "the player should have agreed, too"; });
}

// The player's game can first be a multiplayer one and turn into one with a bot, so being ready
// isn't enough. A match that has ended doesn't count either.
bool IsMatchWithBotReady() {
    return !GameController::IsMultiplayerGame() && GameControl::IsReady() && !GameControl::IsGameOver();
}

void AskForStranger(GameDriver& game, Trick trick) {
    game.Wait(1);
    if (!IsCoop(trick)) return game.Tap("Battle/Start");
    MatchStart::StartFindingOpponent(MatchType::MultiplayerCoop);
    Matchmaking::RequestRandomMatch(MatchType::MultiplayerCoop, 0);
}

/// Opens the room, so this device runs the match, and plays fairly until the first wave.
void BeginMatch(Device& device, Trick trick) {
    UserData::Instance()->SetTotalTrophyAmount(trophies);
    AskForStranger(device.game, trick);
    // The honest player waits at this point before searching, so it finds the room that this
    // device has just asked for.
    device.WaitForOther();
    device.game.WaitUntil(&GameControl::HasGameStarted, 60);
}

void SpoilRunningMatch(Device& device, Trick trick) {
    BeginMatch(device, trick);
    // A player who has left stays in the room as inactive, so OtherPlayer still returns them here.
    const auto hasPlayerLeft = [] { return RoomClient::Instance().OtherPlayer()->isInactive; };
    // Three lives are all that a side has. ClaimsVictory takes them from the player's side,
    // EndsCoop from the stranger's own. StaysAway goes to the background for 200 seconds, and the
    // two wave tricks stop the game's time.
    if (trick < Trick::CallsOneWave) GameControl::LostLife(3, trick == Trick::EndsCoop);
    else if (trick == Trick::StaysAway) device.PutInBackground(200);
    else engine::Time::SetScale(0);
    // While time stands still, the wave number is raised by hand every 100 seconds, up to 4, so
    // waves are announced without any creeps. The loop ends early once the player has left.
    if (trick == Trick::CallsEmptyWaves) {
        for (int wave = 1; wave <= 4 && !hasPlayerLeft(); ++wave) {
            device.game.Wait(100);
            TDCore::SpawnManager::Instance()->currentWaveIdx = wave;
        }
    }
    device.game.WaitUntil(hasPlayerLeft, 200, "the player's leaving");
    // The time scale outlives the match, so it must be restored before the next round.
    engine::Time::SetScale(1);
    device.game.LoadScene("StandardMenu");
}

// The player's own connection fails for ten seconds while the stranger is away for 200. After
// reconnecting, the player must still get out of the match.
void LoseConnectionForAMoment(Device& device) {
    device.game.WaitUntil(&GameControl::HasGameStarted, 60);
    device.game.Wait(1);
    device.SetOffline(true);
    device.game.Wait(10);
    device.SetOffline(false);
    device.game.Wait(0.5);
    NbPlayTests::ClickButtonWithText(device.game, "Reconnect");
}

std::size_t MatchesInHistory() { return MatchHistoryFile::ReadNewest(1000).size(); }

void TapBattle(Device& device, Trick trick) {
    UserData& player = *UserData::Instance();
    player.SetTotalTrophyAmount(trophies);
    // What the player owns is noted before the search, to be compared after the match.
    const int coins = player.FreemiumCurrency();
    const int coopEntries = CoopEntries::Count();
    const std::size_t played = MatchesInHistory();
    device.WaitForOther();

    AskForStranger(device.game, trick);
    const double start = engine::Time::Real();
    if (trick == Trick::StaysAway) LoseConnectionForAMoment(device);
    // The limit of 300 seconds is above the longest time allowed below, 230, so a slow change to
    // the bot is reported with its real duration.
    device.game.WaitUntil(&IsMatchWithBotReady, 300, "a match");
    const double seconds = engine::Time::Real() - start;
    // StaysMute and Leaves may cost the player 20 seconds, the tricks from CallsOneWave on 230,
    // and the four between them 50.
    EXPECT_LE(seconds, trick < Trick::NeverBegins ? 20 : trick >= Trick::CallsOneWave ? 230 : 50);
    std::cout << "The boards were ready after " << seconds << " s\n";
    GameControl::EndGame(MatchResult::Draw); // a draw returns the whole stake, if there was one
    device.game.Wait(1);
    EXPECT_EQ(MatchesInHistory(), played + 1);
    EXPECT_EQ(player.TotalTrophies(), trophies);
    EXPECT_EQ(player.FreemiumCurrency(), coins);
    EXPECT_EQ(CoopEntries::Count(), coopEntries);
}

} // namespace

/// KORVANE_TAPS sets how often each trick is played.
class UnfairOpponent : public testing::TestWithParam<Trick> {};

TEST_P(UnfairOpponent, CostsNothingAndIsAvoided) {
    Device::PlayBoth({}, [](Device& device) {
        const Trick trick = GetParam();
        for (int left = RepeatCount("KORVANE_TAPS", 1); left > 0; --left) {
            // The host plays the honest player in all rounds, and the guest picks the function
            // that suits the trick.
            if (device.isHost) TapBattle(device, trick);
            else if (trick >= Trick::ClaimsVictory) SpoilRunningMatch(device, trick);
            else SpoilMatch(device, trick);
            device.WaitForOther();

            // The stranger offers a room of the same kind once more. Only because such a room is
            // open does it mean something that the player doesn't join it.
            if (device.isHost) device.game.LoadScene("StandardMenu");
            else KeepRoom(device.game, trick);
            device.WaitForOther();
            if (device.isHost) {
                AskForStranger(device.game, trick);
                device.game.Wait(1);
                // One second after asking, the player is in no room at all, neither the stranger's
                // nor an own one that the stranger could enter.
                EXPECT_FALSE(RoomClient::Instance().IsInRoom());
                device.game.WaitUntil(&IsMatchWithBotReady, 30, "a match without a stranger");
                device.game.LoadScene("StandardMenu");
            }
            device.WaitForOther();
            // No wait is needed after the last round.
            if (left > 1) device.game.Wait(secondsWithoutStrangers);
        }
    });
}
// The trick's number is the index, so a new trick needs its name at the same place. GoogleTest
// accepts only letters, digits and underscores here, and each name must be unique.
static std::string NameOfTrick(const testing::TestParamInfo<Trick>& trick) {
    static constexpr const char* names[] = {"WhoKeepsARoom",        "WhoLeaves",          "WhoAgreesAndNeverBegins",
                                            "WhoNeverBeginsInCoop", "WhoClaimsVictory",   "WhoEndsCoop",
                                            "WhoCallsNoSecondWave", "WhoCallsEmptyWaves", "WhoStaysAway"};
    return names[static_cast<int>(trick.param)];
}
// The empty first argument leaves out the prefix, so a test is called
// UnfairOpponent.CostsNothingAndIsAvoided/WhoLeaves, for example.
INSTANTIATE_TEST_SUITE_P(, UnfairOpponent,
                         testing::Values(Trick::StaysMute, Trick::Leaves, Trick::NeverBegins, Trick::NeverBeginsCoop,
                                         Trick::ClaimsVictory, Trick::EndsCoop, Trick::CallsOneWave,
                                         Trick::CallsEmptyWaves, Trick::StaysAway),
                         &NameOfTrick);

TEST(PublicMatch, CheaterWithFastCreepsWinsOnce) {
    Device::PlayBoth({}, [](Device& device) {
        UserData::Instance()->SetTotalTrophyAmount(trophies);
        if (!device.isHost) {
            BeginMatch(device, Trick::ClaimsVictory);
            // Moves creeps little by little: the other game must see them near the end, or it would detect the cheat.
            for (; !GameControl::IsGameOver(); device.game.Wait(0.2))
                for (TDCore::Unit* unit : TDCore::ActiveUnits::GetActiveUnitList())
                    if (!unit->IsPlayer) unit->Transform().SetPosition(unit->GetCreep()->targetPos);
            // BeginMatch has already called WaitForOther once, and this is the second call. They
            // pair with the host's two, so the cheater stays until the host has searched again.
            return (void)device.WaitForOther();
        }
        device.WaitForOther();
        AskForStranger(device.game, Trick::ClaimsVictory);
        device.game.WaitUntil(&GameControl::IsGameOver, 100);
        // The cheat succeeds the first time and costs trophies. What counts is the second search,
        // which must not lead to a room.
        EXPECT_LT(UserData::Instance()->TotalTrophies(), trophies);
        device.game.LoadScene("StandardMenu");
        AskForStranger(device.game, Trick::ClaimsVictory);
        device.game.Wait(1);
        EXPECT_FALSE(RoomClient::Instance().IsInRoom());
        device.WaitForOther();
    });
}

/// The parameter says whether the player loses a life before they surrender.
class EarlySurrender : public testing::TestWithParam<bool> {};

TEST_P(EarlySurrender, AvoidsStrangersOnlyAfterLostLife) {
    Device::PlayBoth({}, [](Device& device) {
        UserData::Instance()->SetTotalTrophyAmount(trophies);
        if (!device.isHost) {
            BeginMatch(device, Trick::ClaimsVictory);
            device.game.Wait(1);
            // False is the side opposite this device, so the host loses one of its three lives.
            if (GetParam()) GameControl::LostLife(1, false);
            return (void)device.WaitForOther();
        }
        device.WaitForOther();
        AskForStranger(device.game, Trick::ClaimsVictory);
        device.game.WaitUntil(&GameControl::HasGameStarted, 60);
        // The guest strikes one second after the start, so the two seconds in the background let
        // that pass before the life is read.
        device.PutInBackground(2);
        EXPECT_EQ(GameControl::GetLife(true), GetParam() ? 2 : 3);
        GameControl::Surrender();
        device.game.WaitUntil(&GameControl::IsGameOver);
        device.game.LoadScene("StandardMenu");
        AskForStranger(device.game, Trick::ClaimsVictory);
        device.game.Wait(1);
        // The two values must differ: without a lost life the player goes to a room with strangers
        // again, and after one it stays out.
        EXPECT_NE(RoomClient::Instance().IsInRoom(), GetParam());
        device.WaitForOther();
    });
}
INSTANTIATE_TEST_SUITE_P(, EarlySurrender, testing::Bool());

TEST(PublicMatch, MayStartInBackground) {
    Device::PlayBoth({}, [](Device& device) {
        UserData::Instance()->SetTotalTrophyAmount(trophies);
        // The half second makes the host search first and open the room that the guest then finds.
        device.game.Wait(device.isHost ? 0 : 0.5);
        AskForStranger(device.game, Trick::ClaimsVictory);
        device.game.WaitUntil([] { return NbPlayTests::FindText("Opponent Found") != nullptr; });
        // The guest leaves the foreground as soon as the opponent is found, so its boards must
        // load and the match must start without it being in front.
        if (!device.isHost) device.PutInBackground(5);
        device.WaitForBoards();
        EXPECT_TRUE(GameController::IsWithStranger());
    });
}
