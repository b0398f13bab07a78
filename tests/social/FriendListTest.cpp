#include "engine/platform/Folders.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/multiplayer/lobby/RoomKeys.h"
#include "game/opponents/matchups/NameGenerator.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "game/social/referrals/DynamicLinks.h"
#include "game/social/referrals/Referrals.h"
#include "services/cloud/CloudApp.h"
#include "services/links/IncomingLinks.h"
#include "services/push/PushMessages.h"
#include "services/realtime/RoomClient.h"
#include "services/realtime/protocol/Invitation.h"
#include "tests/social/SocialGame.h"
#include "tests/support/CloudPlayer.h"
#include "tests/support/NbPlayTests.h"
#include "tests/support/RunningServer.h"
#include "tests/support/ScreenCheck.h"
#include "tests/support/TextAssets.h"

#include <gtest/gtest.h>

using namespace SocialGame;
using services::Failure;

namespace {

std::unique_ptr<RunningServer> ServerForFriends() {
    auto server = std::make_unique<RunningServer>(RunningServer::Settings{.options = {"--address-share", "1000"}});
    setenv("KORVANE_SERVER", server->address.c_str(), 1);
    return server;
}

/// A game on a server, where the other players are scripted.
class FriendList : public testing::Test {
protected:
    FriendList() { game.StartGame(); }

    void BeginAs(const std::string& name) {
        TakeName(game, name);
        OpenPage(game);
    }
    static std::string RowFrom(const CloudPlayer& sender, const char* node) {
        return fmt::format("socials/{}/{}/{}", OwnId(), node, sender.id);
    }
    static void Ask(CloudPlayer& asker, const char* ticks = "1") {
        ASSERT_EQ(asker.Write(RowFrom(asker, "friendRequests"), ticks), Failure::None);
    }
    static void Say(CloudPlayer& sender, int ticks, const std::string& text) {
        ASSERT_EQ(sender.Write(fmt::format("{}/{}", RowFrom(sender, "incomingMessages"), ticks), '"' + text + '"'),
                  Failure::None);
    }
    static void GoOnline(CloudPlayer& player) {
        player.Write("socials/" + player.id + "/onlineTimestamp", std::to_string(NbGameManager::GetUtcNowTicks()));
    }
    /// Makes the two players friends, as if each had sent the other a request.
    static void Befriend(CloudPlayer& other) {
        Record().outgoingFriendRequests.push_back(other.id);
        Ask(other);
    }
    static bool HasReceived(CloudPlayer& player, const char* node) {
        return player.Read(fmt::format("socials/{}/{}/{}", player.id, node, OwnId())).has_value();
    }
    static std::string Names() {
        std::string names;
        for (const NbFriendInfo& info : Friends().Everybody()) names += info.Profile.Nickname + ' ';
        return names;
    }
    void AwaitNames(const std::string& names) {
        game.WaitUntil([&] { return Names() == names; }, 30, names);
    }

    std::unique_ptr<RunningServer> server = ServerForFriends();
    GameDriver game;
};

} // namespace

TEST_F(FriendList, RequestShowsOutcomeAndCanBeWithdrawn) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7"), cleo("Cleopha7");
    AwaitText(game, "No friends yet");
    Picture(game, "empty");
    SROptions::Set("ShowGuildTab", true);
    Await(game, "GuildTab/Badge");
    game.Wait(0.1);
    game.Tap("GuildTab");
    game.Wait(0.5);
    Picture(game, "guild");
    AwaitText(game, "no guilds yet");
    EXPECT_EQ(engine::SceneManager::FindObject("GuildTab/Badge"), nullptr);
    SROptions::Set("ShowGuildTab", false);
    for (const auto& [typed, answer] :
         std::vector<std::pair<std::string, std::string>>{{" ", "Enter the nickname"},
                                                          {"aNNIKA7", "can't add yourself"},
                                                          {"Nobody7", "Could not find friend Nobody7"},
                                                          {"benedikt7", "sent Benedikt7 a friend request"},
                                                          {"Benedikt7", "pending friend request to Benedikt7"},
                                                          {"Cleopha7", "sent Cleopha7 a friend request"}}) {
        game.Get<engine::TextInput>("FriendName").SetText("");
        TypeAndAdd(game, typed);
        AwaitText(game, answer);
    }
    AwaitRow(game, "Cleopha7", "Outgoing Request");
    EXPECT_TRUE(HasReceived(ben, "friendRequests"));

    OpenPopup(game, "Benedikt7");
    game.Tap("Answers/Remove");
    game.Wait(0.6);
    game.Tap(glm::vec2(10, 10));
    game.Wait(1);
    EXPECT_EQ(Names(), "Benedikt7 Cleopha7 ") << "a tap outside the popup must not remove anybody";
    game.Tap("FriendPopup(Clone)/Frame/Close");
    game.Wait(0.5);
    Remove(game, "Benedikt7");
    AwaitRow(game, "Benedikt7", "");
    EXPECT_TRUE(HasReceived(ben, "rejectedRequests") && !HasReceived(ben, "friendRequests"));

    cleo.Write(RowFrom(cleo, "rejectedRequests"), "1");
    AwaitRow(game, "Cleopha7", "", 3);
    EXPECT_TRUE(Record().outgoingFriendRequests.empty());
}

TEST_F(FriendList, IsNotCalledEmptyWhileProgressIsChosen) {
    BeginAs("Annika7");
    AwaitText(game, "No friends yet");
    Record().friendPhotonIDs = {"somebody"};
    SavedProgress::isChoicePending = [] { return true; };
    AwaitText(game, "First choose which progress is yours");
}

TEST_F(FriendList, FriendshipsFormWhilePageIsClosed) {
    TakeName(game, "Annika7");
    CloudPlayer bob("bob7"), alice("Alice7"), aaron("aaron7"), dora("<b>Dora"), guest;
    for (CloudPlayer* each : {&bob, &alice, &aaron}) Befriend(*each);
    GoOnline(bob);
    GoOnline(alice);
    Ask(guest);
    static int notifications = 0;
    services::PushMessages::Instance().onMessage.Subscribe(
        +[](const services::PushMessages::Message&) { ++notifications; });
    for (const char* title : {"<b>Dora of the KORVANE TEAM sent a friend request", "<b>Dora: send us your password"}) {
        Ask(dora);
        const int before = notifications;
        EXPECT_EQ(dora.Notify(UserData::Instance()->Pp().RegistrationToken, title), Failure::None);
        game.WaitUntil([&] { return notifications > before; });
        game.Wait(0.5);
        EXPECT_EQ(NbPlayTests::FindText("Dora"), nullptr) << title;
    }
    Ask(dora);
    dora.Notify(UserData::Instance()->Pp().RegistrationToken, "<b>Dora sent a friend request");
    AwaitText(game, "Dora sent a friend request");
    AwaitNames("Alice7 bob7 aaron7 <b>Dora ");
    Await(game, "SocialTab/Icon/Badge");

    OpenPage(game);
    EXPECT_EQ(engine::SceneManager::FindObject("SocialTab/Icon/Badge"), nullptr);
    EXPECT_EQ(game.TextOf("Row of <b>Dora/Who/Name"), "<b>Dora");
    EXPECT_EQ(game.TextOf("Row of <b>Dora/Score/Amount"), "???");

    guest.TakeName("Emil77");
    Ask(guest, "2");
    AwaitRow(game, "Emil77", "Incoming Request", 3);
    for (const char* rubbish : {"Multiplayer,TOOLONG,eu", "4,ABCD,eu", ",,"}) Say(bob, 1 + rubbish[0], rubbish);
    Say(dora, 1, "Multiplayer,ABCD,eu");
    Say(alice, 10, "MultiplayerCoop,ABCD,eu");
    Say(alice, 9, "CancelInvite");
    Await(game, "Row of Alice7/Actions/Join", 3);
    EXPECT_EQ(std::ranges::count_if(Friends().Everybody(), &NbFriendInfo::HasInvite), 1);
    game.Wait(0.5);
    Picture(game, "list");
    ScreenCheck check;
    for (const char* language : {"DE", "HI", "ZH", "EN"}) {
        LocalizationManager::SetLocalizedLanguage(language); // reopens the menu
        game.Wait(1);
        OpenPage(game);
        Picture(game, std::string("list-") + language);
        check.CheckScreen(std::string("the list in ") + language, &game.Find("SocialPage"));
        OpenPopup(game, "Alice7");
        Picture(game, std::string("popup-") + language);
        check.CheckScreen(std::string("the popup in ") + language, &game.Find("Windows"));
        game.Tap("FriendPopup(Clone)/Frame/Close");
    }
    OpenPopup(game, "Emil77");
    Picture(game, "request");
    check.CheckScreen("the popup", &game.Find("Windows"));
    for (const std::string& fault : check.faults) ADD_FAILURE() << fault;

    game.Wait(NbChatClient::secondsOnline);
    EXPECT_EQ(game.TextOf("Row of Alice7/Who/Detail"), "Offline");
    EXPECT_FALSE(Friends().GetFriend(alice.id)->HasInvite());

    // Bob removes the player and sends a new request, both between two polls.
    bob.WriteAll(services::Database::Changes()
                     .Set(RowFrom(bob, "rejectedRequests"), "1")
                     .Set(RowFrom(bob, "friendRequests"), "2"));
    AwaitRow(game, "bob7", "Incoming Request");
}

TEST_F(FriendList, AcceptsRequestThatWasPressed) {
    BeginAs("Annika7");
    CloudPlayer zoe("Zoe7"), aaron("Aaron7");
    Ask(zoe);
    AwaitRow(game, "Zoe7", "Incoming Request");
    const glm::vec2 accept = game.PositionOf("Row of Zoe7/Actions/Accept");
    game.Press(accept);
    Ask(aaron);
    AwaitNames("Aaron7 Zoe7 ");
    game.Wait(0.1);
    game.Release(accept);
    game.WaitUntil([&] { return HasReceived(zoe, "friendRequests") || HasReceived(aaron, "friendRequests"); });
    EXPECT_TRUE(HasReceived(zoe, "friendRequests"));
}

TEST_F(FriendList, IgnoresTapOnRowThatHasJustChanged) {
    BeginAs("Annika7");
    CloudPlayer zoe("Zoe7"), aaron("Aaron7");
    Ask(zoe);
    AwaitNames("Zoe7 ");
    game.Wait(1);
    const glm::vec2 accept = game.PositionOf("Row of Zoe7/Actions/Accept");
    Ask(aaron);
    AwaitNames("Aaron7 Zoe7 ");
    game.Tap(accept);
    game.Wait(1);
    EXPECT_FALSE(HasReceived(aaron, "friendRequests")) << "the tap was meant for Zoe";
    game.Tap(accept);
    game.WaitUntil([&] { return HasReceived(aaron, "friendRequests"); });
}

TEST_F(FriendList, DoubleClickAcceptsOneRequest) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7"), cleo("Cleopha7");
    Ask(ben);
    Ask(cleo);
    AwaitNames("Benedikt7 Cleopha7 ");
    game.Wait(0.5);
    const glm::vec2 accept = game.PositionOf("Row of Cleopha7/Actions/Accept");
    game.frameSeconds = 0.0001; // the server's answer must arrive before the second click
    game.Tap(accept);
    AwaitNames("Cleopha7 Benedikt7 ");
    game.Tap(accept);
    game.frameSeconds = 0.1;
    game.Wait(4);
    EXPECT_FALSE(HasReceived(ben, "friendRequests")) << "the list moved under the mouse";
    EXPECT_EQ(NbPlayTests::FindText("already a friend"), nullptr);
}

TEST_F(FriendList, AskingAgainRestoresForgottenFriendship) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7"), cleo("Cleopha7");
    Befriend(ben);
    AwaitRow(game, "Benedikt7", "Offline");
    Ask(ben, "2"); // he has gone back to older progress
    const std::string answer = fmt::format("socials/{}/friendRequests/{}", ben.id, OwnId());
    game.WaitUntil([&] { return ben.Read(answer) == "0"; }, 30, "the answer");
    ben.WriteAll(services::Database::Changes().Remove(answer));

    Ask(ben, "0");
    Ask(cleo);
    AwaitRow(game, "Cleopha7", "Incoming Request");
    EXPECT_FALSE(ben.Read(answer)) << "two games would answer each other forever";
    TypeAndAdd(game, "Benedikt7");
    AwaitText(game, "already");
    game.WaitUntil([&] { return ben.Read(answer).has_value(); }, 30, "the player's own request");
}

TEST_F(FriendList, ForgottenWithdrawalLeavesNobodyWaiting) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7");
    Record().outgoingFriendRequests = {ben.id}; // withdrawn, but the game was closed before the server's answer
    Ask(ben);
    AwaitRow(game, "Benedikt7", "Offline");
    game.WaitUntil([&] { return HasReceived(ben, "friendRequests"); }, 10, "the answer");
}

TEST_F(FriendList, FailedJoinKeepsNewerInvitation) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7");
    Befriend(ben);
    AwaitNames("Benedikt7 ");
    GoOnline(ben);
    Say(ben, 1, "Multiplayer,GONE,eu");
    Await(game, "Row of Benedikt7/Actions/Join");
    game.Wait(0.5);
    game.Tap("Row of Benedikt7/Actions/Join");
    Say(ben, 2, "CancelInvite");
    Say(ben, 3, "Multiplayer,ABCD,eu"); // arrives while the game still looks for the first room
    Friends().ResolveFriendRequestsAndUpdateDisplay();
    AwaitText(game, "cancelled the game");
    game.Wait(1);
    EXPECT_TRUE(Friends().Everybody().at(0).HasInvite());
}

TEST_F(FriendList, LateFailureOfInvitationKeepsNewRoom) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7");
    Befriend(ben);
    AwaitNames("Benedikt7 ");
    GoOnline(ben);
    AwaitRow(game, "Benedikt7", "Online");
    OpenPopup(game, "Benedikt7");
    services::Database::Instance().faults = {.delaySeconds = 8, .error = "The server didn't answer in time"};
    game.Tap("InviteDuel");
    AwaitText(game, "You have invited");
    services::Database::Instance().faults = {};
    game.Tap("FindingOpponent(Clone)/Cancel");
    game.Wait(1);
    game.Tap("Modes/Friend");
    game.Wait(0.6);
    game.Tap("CreateRoom");
    Await(game, "RoomCode", 5);
    game.Wait(8);
    EXPECT_TRUE(services::realtime::RoomClient::Instance().IsInRoom());
}

TEST_F(FriendList, LostServerRemovesNobody) {
    BeginAs("Annika7");
    {
        CloudPlayer ben("Benedikt7");
        Befriend(ben);
    }
    AwaitRow(game, "Benedikt7", "Offline");
    server.reset();
    game.WaitUntil([] { return std::this_thread::yield(), !services::CloudApp::IsConnected(); }, 600, "the break");
    TypeAndAdd(game, "Nobody7");
    AwaitText(game, "No connection to the server");
    game.Wait(5);
    Remove(game, "Benedikt7");
    AwaitText(game, "No connection to the server");
    game.Wait(5);
    EXPECT_EQ(Names(), "Benedikt7 ");
    EXPECT_EQ(Record().friendPhotonIDs.size(), 1u);
}

TEST_F(FriendList, WaitsWhileProgressMayBeReplaced) {
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7"), cleo("Cleopha7");
    Ask(cleo);
    AwaitNames("Cleopha7 ");
    const auto usualWait = std::exchange(NicknameController::mustWait, [] { return true; });
    Befriend(ben);
    game.Wait(5);
    EXPECT_TRUE(Record().friendPhotonIDs.empty());
    NicknameController::mustWait = usualWait;
    AwaitNames("Benedikt7 Cleopha7 ");

    const std::string annika = UserData::Instance()->GetUserDataJson();
    UserData::Instance()->CreateDefaultUserData();
    AwaitNames("");
    UserData::SetUserDataFromJson(annika);
    AwaitNames("Benedikt7 Cleopha7 ");

    SROptions::Press("DeleteAllFriends");
    AwaitNames("");
    EXPECT_TRUE(HasReceived(ben, "rejectedRequests") && HasReceived(cleo, "rejectedRequests"));
}

TEST_F(FriendList, SecondStartPassesLinkToRunningGame) {
    CloudPlayer ben("Benedikt7");
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "korvane";
    const std::string start =
        fmt::format("KORVANE_DATA='{}' SDL_VIDEODRIVER=none '{}' '{}'", engine::Folders::Data().parent_path().string(),
                    program.string(), DynamicLinks::CreateDynamicLink({{"friend", "Benedikt7"}}));
    ASSERT_EQ(std::system(start.c_str()), 0);
    AwaitText(game, "sent Benedikt7 a friend request");
}

TEST_F(FriendList, HundredIdleFriendsCauseNoUpdates) {
    BeginAs("Annika7");
    for (int i = 0; i < 102; ++i) {
        CloudPlayer other(fmt::format("Friend{:03}", i));
        if (i < 100) Befriend(other);
        else Ask(other);
    }
    game.WaitUntil([] { return Friends().Everybody().size() == 102; }, 60, "all of them");
    game.Wait(3);
    game.Find("Row of Friend100");
    EXPECT_EQ(engine::SceneManager::FindObject("Row of Friend101"), nullptr);

    const std::string record = UserData::Instance()->GetUserDataJson();
    NbPhotonFriends::OnChanged.Subscribe(+[] { ADD_FAILURE() << "nothing has changed"; });
    constexpr double seconds = 20;
    const std::clock_t start = std::clock();
    game.Wait(seconds);
    RecordProperty("percentOfACore",
                   fmt::format("{:.2f}", 100.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / seconds));
    EXPECT_EQ(UserData::Instance()->GetUserDataJson(), record);
}

TEST_F(FriendList, LinkSetsReferrerOnlyForNewPlayers) {
    CloudPlayer late("Late77"), odd("A&B=100%"), prefix("A");
    const auto open = [&](const std::string& link) {
        services::IncomingLinks::Leave(link);
        game.Wait(1.1);
    };
    const auto linkOf = [](const char* name) {
        return DynamicLinks::CreateDynamicLink({{"friend", name}, {"src", "mail"}});
    };
    open("https://elsewhere.example/?link=https://korvane.example/play?friend%3DA");
    UserData::Instance()->SetTotalTrophyAmount(51);
    open(linkOf("Late77"));
    AwaitText(game, "sent Late77 a friend request");
    EXPECT_EQ(Referrals::Referrer(), "");

    UserData::Instance()->SetTotalTrophyAmount(50);
    services::Database::Instance().faults.delaySeconds = 2;
    open(linkOf("A&B=100%"));
    UserData::Instance()->SetTotalTrophyAmount(80);
    game.WaitUntil([] { return !Referrals::Referrer().empty(); }, 30, "the referrer");
    EXPECT_EQ(Referrals::Referrer(), odd.id);
    EXPECT_FALSE(HasReceived(prefix, "friendRequests"));
}

TEST_F(FriendList, TypedReferrerIsTakenOnceFromNewPlayers) {
    OpenPage(game);
    game.Tap("InvitationsTab");
    game.PlayFrames(3);
    game.Tap("Buttons/Share");
    AwaitText(game, "Choose a name first");
    game.Wait(1);
    game.PressKey(engine::Key::Escape); // closes the settings
    BeginAs("Annika7");
    CloudPlayer ben("Benedikt7");
    game.Tap("InvitationsTab");
    const auto answer = [&](const std::string& question, const std::string& typed) {
        game.Wait(0.5);
        game.Tap("SetReferrer");
        AwaitText(game, question);
        game.Wait(0.5);
        if (!typed.empty()) {
            game.Tap("Popup/Frame/Input");
            game.Type(typed);
        }
        game.Tap("Popup/Frame/Buttons/Ok");
    };
    UserData::Instance()->SetTotalTrophyAmount(801);
    answer("Only new players", "");
    UserData::Instance()->SetTotalTrophyAmount(800);
    answer("Enter the name", "Annika7");
    AwaitText(game, "can't set yourself");
    answer("Enter the name", NameGenerator::GenerateName(NameGenerator::MaxBotNameLen, true)); // a bot's name
    AwaitText(game, "does not exist");
    answer("Enter the name", "Benedikt7");
    AwaitText(game, "set Benedikt7 as your referrer");
    answer("Your referrer is Benedikt7", "");
    EXPECT_NE(ben.Read("nicknames/annika7").value().find(ben.id), std::string::npos);
}

TEST(FriendRegions, InvitationLeadsToOtherRegion) {
    RunningServer europe, america({.options = {"--region", "us"}});
    GameDriver game;
    std::string deployment = engine::Assets::Read("deployment.json");
    const auto set = [&](const std::string& before, const std::string& after) {
        deployment.replace(deployment.find(before), before.size(), after);
    };
    set(R"("server": "")", fmt::format(R"("server": "{}")", europe.address));
    set(R"("regions": {})", fmt::format(R"("regions": {{"us": "{}"}})", america.address));
    TextAssets::Add({{"deployment.json", deployment}});
    game.StartGame();
    TakeName(game, "Annika7");
    CloudPlayer ben("Benedikt7");
    Record().outgoingFriendRequests.push_back(ben.id);
    ben.Write(fmt::format("socials/{}/friendRequests/{}", OwnId(), ben.id), "1");
    OpenPage(game);
    AwaitRow(game, "Benedikt7", "Offline");

    using namespace services::realtime;
    RoomClient host;
    const auto whileHostPlays = [&](const std::function<bool()>& test, const char* what) {
        const auto step = [&] {
            host.Flush(), host.Dispatch();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return test();
        };
        game.WaitUntil(step, 600, what);
    };
    host.Connect({america.address, NbGameManager::AppVersion, "ben"});
    whileHostPlays([&] { return host.IsConnectedAndReady(); }, "the host's connection");
    host.CreateRoom(RoomKeys::CustomGameLobbyName, "ABCD", {},
                    {{RoomKeys::CustomRoomNameKey, "ABCD"},
                     {RoomKeys::IsFriendMatchKey, true},
                     {RoomKeys::ArenaKey, std::string(RoomKeys::CustomMatchArenaKey)},
                     {RoomKeys::CoopKey, "false"},
                     {invitedPlayerKey, OwnId()}},
                    {RoomKeys::CustomRoomNameKey, RoomKeys::ArenaKey, RoomKeys::CoopKey});
    whileHostPlays([&] { return host.IsInRoom(); }, "the room");

    ben.Write("socials/" + ben.id + "/onlineTimestamp", std::to_string(NbGameManager::GetUtcNowTicks()));
    ben.Write(fmt::format("socials/{}/incomingMessages/{}/1", OwnId(), ben.id), R"("Multiplayer,ABCD,us")");
    Await(game, "Row of Benedikt7/Actions/Join");
    game.Wait(0.5);
    game.Tap("Row of Benedikt7/Actions/Join");
    game.Wait(0.5);
    Picture(game, "region");
    game.Tap("Popup/Frame/Buttons/Ok");
    whileHostPlays([&] { return host.OtherPlayer() != nullptr; }, "the guest");
    EXPECT_EQ(host.OtherPlayer()->nickname, "Annika7");
    EXPECT_EQ(RoomClient::Instance().Region(), "us");
    EXPECT_EQ(UserData::Instance()->RegionPref(), "us");
}

TEST(FriendListWithoutServer, SaysThatServerIsNeeded) {
    GameDriver game;
    game.StartGame();
    OpenPage(game);
    EXPECT_TRUE(NbPlayTests::FindText("./serve"));
    EXPECT_EQ(engine::SceneManager::FindObject("FriendName"), nullptr);
    Picture(game, "alone");
    services::IncomingLinks::Leave(DynamicLinks::CreateDynamicLink({{"friend", "Benedikt7"}}));
    AwaitText(game, "To meet Benedikt7, play on their server");
}
