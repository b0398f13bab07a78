#include "game/multiplayer/Matchmaking.h"
#include "engine/scene/Scene.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/core/NbGameManager.h"
#include "game/multiplayer/lobby/FriendInvite.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/multiplayer/lobby/PlayerProperties.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/multiplayer/screens/PingGraph.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/social/friends/screens/FriendMatches.h"
#include "services/realtime/RoomClient.h"
#include "tests/multiplayer/Device.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RunningServer.h"

#include <gtest/gtest.h>

using namespace NbPlayTests;
using namespace services::realtime;

namespace {

void Search(GameDriver& game) { game.Tap("Battle/Start"); }

} // namespace

TEST(Matchmaking, EndsWithBotIfNobodyIsFound) {
    GameDriver game;
    game.StartGame();
    Search(game);
    const double start = engine::Time::Real();
    game.Wait(0.5);
    EXPECT_NE(FindText("Searching for Opponent"), nullptr);
    EXPECT_TRUE(RoomClient::Instance().IsInRoom());
    EXPECT_EQ(game.TextOf("Search/Status"), "Estimated Time: 20s") << "the true wait would give the bot away";

    game.WaitUntil([] { return FindText("Opponent Found") != nullptr; });
    EXPECT_NEAR(engine::Time::Real() - start, 5, 3.1);
    EXPECT_NE(FindText(GameController::match.opponent.name), nullptr);
    EXPECT_EQ(FindButtonWithText("Cancel"), nullptr);
    EXPECT_FALSE(RoomClient::Instance().IsInRoom());
    game.WaitUntil(&TDCore::GameControl::IsReady, 15);
    EXPECT_EQ(GameController::match.type, MatchType::New);
}

TEST(Matchmaking, FriendRoomHasItsOwnCode) {
    GameDriver game;
    game.StartGame();
    game.Wait(1);
    Matchmaking::TotalMatchSearchTime = 1234; // left from an earlier search for a stranger
    game.Tap("Modes/Friend");
    game.Wait(0.6);
    ClickButtonWithText(game, "Create Room");
    game.Wait(1);
    EXPECT_EQ(Matchmaking::TotalMatchSearchTime, -1);
    EXPECT_EQ(game.TextOf("RoomCode"), RoomClient::Instance().CurrentRoom()->name);
    EXPECT_EQ(GameController::match.type, MatchType::Multiplayer);
    EXPECT_TRUE(GameController::IsInCustomMatch());
}

TEST(Matchmaking, CanBeCancelledForFree) {
    GameDriver game;
    game.StartGame();
    const int coins = UserData::Instance()->FreemiumCurrency();
    Search(game);
    game.Wait(1);
    ClickButtonWithText(game, "Cancel");
    game.Wait(12);
    EXPECT_EQ(engine::SceneManager::ActiveName(), "StandardMenu");
    EXPECT_EQ(FindText("Opponent"), nullptr);
    EXPECT_EQ(RoomClient::Instance().GetState(), RoomClient::State::InLobby);
    EXPECT_EQ(UserData::Instance()->FreemiumCurrency(), coins);
}

TEST(Matchmaking, MissingServerLeadsToBot) {
    setenv("KORVANE_SERVER", "127.0.0.1:1#00", 1);
    GameDriver game;
    game.StartGame();
    FriendMatches::Create(MatchType::Multiplayer, [](const FriendInvite&) { ADD_FAILURE() << "there is no room"; });
    game.WaitUntil([] { return FindText("Cannot join match") || FindText("Unable to Connect"); }, 11);
    game.Wait(1);
    if (FindText("Unable to Connect")) ClickButtonWithText(game, "OK");
    game.Wait(1);

    Search(game);
    EXPECT_NE(FindText("Connecting to Server"), nullptr);
    game.WaitUntil([] { return FindText("Opponent Found") != nullptr; }, 19);
    unsetenv("KORVANE_SERVER");
}

TEST(Matchmaking, SecondTryInvitesToTheRightRoom) {
    setenv("KORVANE_SERVER", "127.0.0.1:1#00", 1);
    GameDriver game;
    game.StartGame();
    std::string code;
    const auto invite = [&] {
        FriendMatches::Create(MatchType::Multiplayer, [&](const FriendInvite& made) { code = made.roomCode; });
    };
    invite();
    game.WaitUntil([] { return FindText("Cannot join match") || FindText("Unable to Connect"); }, 11);
    unsetenv("KORVANE_SERVER"); // the server is back
    invite();
    game.WaitUntil([&] { return !code.empty(); });
    EXPECT_EQ(code, RoomClient::Instance().CurrentRoom()->name);
}

TEST(Matchmaking, RoomCodeDetectsWrongServer) {
    const RunningServer server;
    setenv("KORVANE_SERVER", (server.address.substr(0, server.address.find('#')) + "#00").c_str(), 1);
    GameDriver game;
    game.StartGame();
    game.Wait(1);
    game.Tap("Modes/Friend");
    game.Wait(0.6);
    game.Tap("CodeInput");
    game.Type("ABCD");
    game.Tap("JoinRoom");
    game.WaitUntil([] { return FindText("Cannot join match") != nullptr; }, 1e6); // the server uses real time
    EXPECT_NE(FindText("isn't the one you named"), nullptr);
    EXPECT_EQ(FindText("Connecting..."), nullptr);
    unsetenv("KORVANE_SERVER");
}

class OpponentWithoutDeck : public testing::TestWithParam<bool> {};

TEST_P(OpponentWithoutDeck, IsSkipped) {
    const bool strangerIsFirst = GetParam();
    Device::PlayBoth({}, [=](Device& device) {
        RoomClient& client = RoomClient::Instance();
        NbGameManager::settings.pvpMinSearchTimeAB = 6;
        // Like a foreign program, the stranger starts no match.
        if (!device.isHost) engine::Destroy(Matchmaking::Instance()->object);
        if (!device.isHost && strangerIsFirst)
            client.CreateRoom(RoomKeys::CustomGameLobbyName, "", {}, {{"C0", 0}}, {"C0"});
        device.game.Wait(0.5);
        if (device.isHost) Search(device.game);
        device.game.Wait(1);
        if (!device.isHost) {
            client.LeaveRoom();
            device.game.WaitUntil(&NbPhotonManager::IsReadyToCreateRoom);
            client.JoinRandomRoom(RoomKeys::CustomGameLobbyName, "", {});
            device.game.WaitUntil([&] { return client.GetState() == RoomClient::State::Disconnected; }, 1);
            return;
        }
        device.game.Wait(2);
        EXPECT_NE(FindText("Searching for Opponent"), nullptr);
        EXPECT_TRUE(client.IsInRoom() && client.OtherPlayer() == nullptr);
        device.game.WaitUntil(&TDCore::GameControl::IsReady, 30);
        EXPECT_EQ(GameController::match.type, MatchType::New);
    });
}
INSTANTIATE_TEST_SUITE_P(, OpponentWithoutDeck, testing::Bool(),
                         [](const auto& isFirst) { return isFirst.param ? "AsHost" : "AsGuest"; });

TEST(Matchmaking, FriendRoomSurvivesGuestWithoutDeck) {
    Device::PlayBoth({}, [](Device& device) {
        RoomClient& client = RoomClient::Instance();
        std::string message;
        if (device.isHost) {
            FriendMatches::Create(MatchType::Multiplayer,
                                  [&](const FriendInvite& made) { message = made.ToMessage(); });
            device.game.WaitUntil([&] { return !message.empty(); });
        }
        message = device.WaitForOther(message);
        if (!device.isHost) {
            const FriendInvite invite = FriendInvite::FromMessage(message).value();
            engine::Destroy(Matchmaking::Instance()->object); // like a foreign program, which starts no match
            client.JoinRoom(invite.roomCode);
            device.game.WaitUntil([&] { return client.GetState() == RoomClient::State::Disconnected; }, 1);
            device.game.LoadScene("StandardMenu");
            device.game.Wait(1);
            FriendMatches::Accept(invite, [] {});
        }
        device.WaitForBoards();
    });
}

TEST(Matchmaking, SearchesWiderAndLongerForTheBest) {
    const GameDriver game;
    EXPECT_EQ(Matchmaking::TrophyFilter(2000, 100), "C0 >= 1850 AND C0 <= 2150");
    EXPECT_EQ(Matchmaking::TrophyFilter(2500, 100), "C0 >= 1750 AND C0 <= 3250");
    EXPECT_EQ(Matchmaking::TrophyFilter(50, 100), "C0 >= -100 AND C0 <= 200");
    const struct {
        MatchType type;
        int trophies;
        float least, most;
    } waits[] = {{MatchType::Multiplayer, 9000, 2, 8},
                 {MatchType::MultiplayerCoop, 0, 4.125f, 18.75f},
                 {MatchType::SpecialEvent, 2000, 3, 7.5f},
                 {MatchType::SpecialEvent, 2001, 6.6f, 20}};
    for (const auto& [type, trophies, least, most] : waits) {
        std::vector<float> drawn;
        for (int i = 0; i < 2000; ++i) drawn.push_back(Matchmaking::GetTimeToWaitForRealOpponent(type, trophies));
        EXPECT_NEAR(std::ranges::min(drawn), least, 0.1);
        EXPECT_NEAR(std::ranges::max(drawn), most, 0.1);
    }
}

TEST(Matchmaking, AcceptsOnlyPlayableDecks) {
    GameDriver game;
    game.StartGame();
    PlayerProperties::Publish({.deck = {{0, 1}, {1}, {2}, {3}, {4}}, .critMultiplier = 2, .trophies = 70});
    const auto read = [](const Properties& changes) {
        Player player{.userId = "ann", .nickname = "Ann", .properties = RoomClient::Instance().ownProperties};
        services::realtime::Merge(player.properties, changes);
        return PlayerProperties::Read(player);
    };
    EXPECT_EQ(read({}).value().deck[0].level, 1);
    EXPECT_EQ(read({}).value().critMultiplier, 2);
    EXPECT_GE(read({}).value().expLevel, 1) << "the level is shown beside the name";
    EXPECT_FALSE(read({}).value().isFriend);
    UserData::Instance()->userDataInfo.friends.friendPhotonIDs = {"ann"};
    EXPECT_TRUE(read({}).value().isFriend);
    const Properties unplayable[] = {{{"Tower_Length", 4}}, {{"Tower_1", 0}},        {{"Tower_1", 4711}},
                                     {{"Tower_1", 1.f}},    {{"Tower_level_4", 99}}, {{"Tower_level_4", -1}}};
    for (const Properties& changes : unplayable) EXPECT_FALSE(read(changes)) << changes.begin()->first;
    const MatchSide boaster = read({{"CritMul", NAN}, {"Arena", 500}, {"trophies", -1}}).value();
    EXPECT_EQ(std::tuple(boaster.critMultiplier, boaster.arena, boaster.trophies), std::tuple(1.f, 0, 0));
    EXPECT_LT(read({{"CritMul", 100.f}}).value().critMultiplier, 25) << "no player's cards give more";
}

TEST(Invitations, NewestOfItsKindCounts) {
    std::vector<std::string> messages{"Multiplayer,OLDR,eu", "CancelInvite", "MultiplayerCoop,COOP,us/*",
                                      "Hi, you, there"};
    EXPECT_FALSE(FriendInvite::GetLatestInvite(messages, MatchType::Multiplayer));
    EXPECT_EQ(FriendInvite::GetLatestInvite(messages, MatchType::MultiplayerCoop).value().ToMessage(),
              "MultiplayerCoop,COOP,us");
}

TEST(SignalBars, FallWithPing) {
    const std::pair<int, int> cases[] = {{-1, 4},  {96, 4},  {97, 3},  {163, 3},
                                         {164, 2}, {297, 1}, {298, 0}, {999'999, 0}};
    for (const auto& [ping, bars] : cases) EXPECT_EQ(PingGraph::GetBarsForPing(ping, 4), bars) << ping;
    EXPECT_EQ(PingGraph::GetBarsForPing(100, 0), 0);
}
