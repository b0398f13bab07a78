/*
 * Tests the cloud services as the game uses them: the tree of nodes, files, sign-in, notifications
 * and grants. Requests answer through callbacks, so the helpers start one, let the game run until
 * it is answered, and return the answer. The first group of tests runs the services alone with a
 * secret that the test chooses. The second group mostly starts the whole game, and some of its
 * tests start it several times on one saved folder to see what outlasts an exit or a crash.
 * CloudPlayer acts as another player or as the operator.
 */
#include "services/cloud/CloudClient.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/core/NbGameManager.h"
#include "game/liveops/grants/PushGrants.h"
#include "game/persistence/record/UserData.h"
#include "services/cloud/CloudApp.h"
#include "services/cloud/LocalLink.h"
#include "services/gameservices/GameServices.h"
#include "services/realtime/protocol/Messages.h"
#include "services/signin/SignIn.h"
#include "services/storage/FileStorage.h"
#include "tests/persistence/SavedGame.h"
#include "tests/services/cloud/CloudGame.h"
#include "tests/support/CloudPlayer.h"

#include <thread>

using namespace services;

namespace {

using Stored = Database::Stored;
Database& Tree() { return Database::Instance(); }

Answer<Stored> ReadNode(GameDriver& game, const std::string& path) {
    return AnswerTo<Stored>(game, [&](auto done) { Tree().Read(path, done); });
}
Failure WriteNode(GameDriver& game, const std::string& path, const std::string& json) {
    return FailureOf(AnswerTo<Nothing>(game, [&](auto done) { Tree().Write(path, json, done); }));
}
// Throws if the sign-in fails, as the tests build their paths from the returned id.
std::string SignInAnonymously(GameDriver& game) {
    return AnswerTo<std::string>(game, [](auto done) { SignIn::Instance().SignInAnonymously(done); }).value.value();
}
// The doubled braces are literal ones for fmt. The name goes into the JSON unescaped, so it must
// not contain quotes or backslashes.
Failure TakeOwnName(GameDriver& game, const std::string& key, const std::string& name) {
    return WriteNode(
        game, "nicknames/" + key,
        fmt::format(R"({{"PhotonUserId":"{}","Nickname":"{}"}})", UserData::Instance()->PhotonUserID(), name));
}

/// Plays until `test` returns true. It takes real time until the game notices what the operator does.
void PlayInRealTimeUntil(GameDriver& game, const std::function<bool()>& test) {
    // The comma operator sleeps 10 ms before each check and then returns the result of `test`.
    game.WaitUntil([&] { return std::this_thread::sleep_for(std::chrono::milliseconds(10)), test(); }, 60);
}

/// The services without the rest of the game. Tests can change the player's secret.
class CloudServices : public testing::Test {
protected:
    CloudServices() {
        // Looks at the member on each call, so a test changes the player by assigning to `secret`.
        // The view is valid only until that assignment.
        CloudApp::playerSecret = [this] { return std::string_view(secret); };
    }
    std::string Id() const { return realtime::UserIdOf(secret); }

    std::string secret = "anna";
    GameDriver game;
};

} // namespace

TEST_F(CloudServices, DistinguishKindsOfFailure) {
    const std::string saves = "saves/" + SignInAnonymously(game);
    EXPECT_EQ(WriteNode(game, saves + "/record", R"({"level": 3})"), Failure::None);
    // A path can lead into stored JSON: `level` inside the record reads as a node of its own.
    EXPECT_EQ(ReadNode(game, saves + "/record/level").value, Stored("3"));
    EXPECT_EQ(WriteNode(game, saves + "/record", "no JSON"), Failure::Refused);
    // These 5,242,880 digits are a valid JSON number, so it is the size that gets refused, not the
    // syntax.
    EXPECT_EQ(WriteNode(game, saves + "/record", std::string(5 << 20, '1')), Failure::Refused);
    EXPECT_EQ(FailureOf(ReadNode(game, "saves/another/record")), Failure::Refused);
    EXPECT_TRUE(AnswerTo<Nothing>(game, [&](auto done) { Tree().Delete(saves, done); }));
    // A missing node isn't a failure: the answer has a value, and that value is an empty Stored.
    EXPECT_EQ(ReadNode(game, saves + "/record").value.value(), std::nullopt);

    Tree().faults.error = "no connection";
    EXPECT_EQ(WriteNode(game, saves + "/record", "1"), Failure::Unreachable);
    // Replaces all faults, so the error from above is gone as well. The read then finds nothing,
    // which shows that the unreachable write was not stored.
    Tree().faults = {.delaySeconds = 2};
    const double asked = engine::Time::Real();
    EXPECT_EQ(ReadNode(game, saves + "/record").value.value(), std::nullopt);
    EXPECT_GE(engine::Time::Real() - asked, 2);
}

TEST_F(CloudServices, OverlappingTransactionsLoseNothing) {
    // An empty result leaves the node as it is. Of five transactions, three count from nothing to
    // 1, 2 and 3, and the other two see "3" and change nothing.
    const auto upToThree = [](const Stored& count) {
        return count == "3" ? Stored() : std::to_string(std::stoi(count.value_or("0")) + 1);
    };
    int changed = 0, left = 0;
    // They start without waiting for one another. The doubled and the trailing slash must not
    // matter, since the result is read below without them.
    for (int i = 0; i < 5; ++i)
        Tree().Transact("cassettes//6_0/metadata/PvP/b/shipped/player_wins/", upToThree,
                        [&](const Answer<bool>& answer) { ++(answer.value.value() ? changed : left); });
    // The callbacks refer to local variables, so the test has to wait for all five before it
    // returns.
    game.WaitUntil([&] { return changed + left == 5; });
    EXPECT_EQ(changed, 3);
    EXPECT_EQ(ReadNode(game, "cassettes/6_0/metadata/PvP/b/shipped/player_wins").value, Stored("3"));
}

TEST_F(CloudServices, FilesKeepBytesAndFacts) {
    FileStorage& storage = FileStorage::Instance();
    // The length is explicit because the text starts with a zero byte, where a plain literal would
    // end. The five bytes are 00, FF, 01, a and b.
    const std::string file = SignInAnonymously(game) + "/gde.save", bytes("\0\xff\1ab", 5);
    const auto describe = [&] { return AnswerTo<CloudFile>(game, [&](auto done) { storage.Describe(file, done); }); };
    const auto download = [&](const std::string& path, std::size_t most) {
        return AnswerTo<Stored>(game, [&](auto done) { storage.Download(path, most, done); });
    };
    EXPECT_EQ(FailureOf(describe()), Failure::Missing);
    storage.Upload(file, bytes, {{"model", "Büro"}, {"kcid", "a"}}, {});
    // Neither request is waited for, so the facts below are right only if both take effect in
    // order: "b" replaces "a", and `model` stays.
    storage.AddFacts(file, {{"kcid", "b"}}, {});
    const CloudFile::Facts facts = describe().value.value().facts;
    EXPECT_EQ(facts, (CloudFile::Facts{{"kcid", "b"}, {"model", "Büro"}}));
    EXPECT_EQ(download(file, 5).value, Stored(bytes));
    // The limit is inclusive: five bytes pass with a limit of 5 and fail with 4.
    EXPECT_FALSE(download(file, 4));
    // Paths that lead out of the storage, and an empty one, must not yield a file.
    for (const char* outside : {"../prefs.json", "/etc/hostname", "a/../../prefs.json", ""})
        EXPECT_FALSE(download(outside, 100)) << outside;

    // The same changes are written twice. The first upload names no facts, so the expected ones no
    // longer match and the second attempt conflicts.
    const auto replace = Database::Changes().ExpectFacts(file, facts).Upload(file, "new");
    for (const Failure expected : {Failure::None, Failure::Conflict})
        EXPECT_EQ(FailureOf(AnswerTo<Nothing>(game, [&](auto done) { Tree().WriteAll(replace, done); })), expected);
}

TEST_F(CloudServices, FollowRecordAndReconnect) {
    const std::string account = SignInAnonymously(game);
    CloudPlayer ben;
    const std::string online = "socials/" + ben.id + "/onlineTimestamp";
    std::vector<std::string> heard;
    Database::Listener listener = Tree().Listen(online, [&](const Answer<Stored>& answer) {
        heard.push_back(answer ? answer.value->value_or("none") : "away");
    });
    game.PlayFrames();
    ben.Write(online, "1");
    game.PlayFrames();
    // The listener hears "away" when the connection drops. It outlives the reconnection and then
    // hears the "2" written in the meantime.
    CloudClient::Instance().Reconnect();
    ben.Write(online, "2");
    game.PlayFrames(2);
    EXPECT_EQ(WriteNode(game, "saves/" + account + "/record", "1"), Failure::None);
    // Dropping the listener ends the subscription, so "3" is missing from what was heard.
    listener = {};
    ben.Write(online, "3");
    game.PlayFrames(2);
    EXPECT_EQ(heard, (std::vector<std::string>{"none", "1", "away", "2"}));

    const std::string former = Id();
    // Another secret means another id. The client must now act as the new player, who may no
    // longer write to the former one's node.
    secret = "a downloaded record's";
    EXPECT_EQ(WriteNode(game, "socials/" + Id() + "/onlineTimestamp", "1"), Failure::None);
    EXPECT_EQ(WriteNode(game, "socials/" + former + "/onlineTimestamp", "1"), Failure::Refused);
}

TEST(LocalCloud, SignsInWithoutPasswordUntilSignOut) {
    using Player = GameServices::Player;
    // Succeeds only if an earlier registration is remembered on this device, since no password is
    // passed.
    const auto silently = [](GameDriver& game) {
        return AnswerTo<Player>(game, [](auto done) { GameServices::Instance().SignIn(done); });
    };
    // Exchanges the code from the game services for a user of the cloud.
    const auto enter = [](GameDriver& game, const Player& player) {
        return AnswerTo<SignIn::User>(game, [&](auto done) { SignIn::Instance().SignInWithCode(player.code, done); });
    };
    SavedGame saved;
    saved.Play([&](GameDriver& game) {
        EXPECT_EQ(FailureOf(silently(game)), Failure::Missing);
        const auto player = AnswerTo<Player>(
            game, [](auto done) { GameServices::Instance().Register("a@b.example", "horse battery", "Anna", done); });
        EXPECT_EQ(enter(game, player.value.value()).value.value().displayName, "Anna");
        EXPECT_EQ(WriteNode(game, "saves/" + SignIn::Instance().UserId() + "/Save", "7"), Failure::None);
    });
    namespace fs = std::filesystem;
    // The comparison is exact: any access for the group or others would fail it.
    EXPECT_EQ(fs::status(saved.File("cloud/tokens.json")).permissions(),
              fs::perms::owner_read | fs::perms::owner_write);
    saved.Play([&](GameDriver& game) {
        const std::string saves = "saves/" + enter(game, silently(game).value.value()).value.value().id;
        // Reading the parent returns its children as one object, so the "7" written to `Save`
        // comes back inside it.
        EXPECT_EQ(ReadNode(game, saves).value, Stored(R"({"Save":7})"));
        SignIn::Instance().SignOut();
        GameServices::Instance().SignOut();
        EXPECT_EQ(FailureOf(ReadNode(game, saves)), Failure::Refused);
    });
    // A third start shows that signing out is remembered too.
    saved.Play([&](GameDriver& game) { EXPECT_EQ(FailureOf(silently(game)), Failure::Missing); });
}

TEST(LocalCloud, UnreadableDatabaseIsSetAside) {
    GameDriver game;
    // Must happen before the game starts and opens the database.
    engine::WriteFile(LocalLink::DatabaseFile(), std::string(5000, 'x'));
    game.StartGame();
    EXPECT_EQ(TakeOwnName(game, "anna", "Anna"), Failure::None);
    int kept = 0;
    // The size identifies the file that was set aside, whatever its new name is.
    for (const auto& file : std::filesystem::directory_iterator(LocalLink::DatabaseFile().parent_path()))
        kept += file.file_size() == 5000;
    EXPECT_EQ(kept, 1);
}

TEST(LocalCloud, FriendRequestSendsNotification) {
    GameDriver game;
    game.StartGame();
    // Static because the handler is a plain function pointer, which can't capture local variables.
    static std::vector<PushMessages::Message> messages;
    PushMessages::Instance().onMessage.Subscribe(+[](const PushMessages::Message& each) { messages.push_back(each); });
    game.Wait(1);
    const std::string me = UserData::Instance()->PhotonUserID();
    CloudPlayer ben("Ben");
    ben.Write("socials/" + me + "/friendRequests/" + ben.id, "1");
    PushMessages::Instance().Hold(true);
    // Notify succeeds although the game holds messages back. The message appears only after
    // Hold(false).
    EXPECT_EQ(ben.Notify(UserData::pushToken, "Ben sent a friend request"), Failure::None);
    game.Wait(1);
    EXPECT_TRUE(messages.empty());
    PushMessages::Instance().Hold(false);
    game.Wait(1);
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].title, "Ben sent a friend request");
    EXPECT_EQ(messages[0].from, ben.id);
    EXPECT_FALSE(messages[0].hasWaited);
    EXPECT_EQ(ReadNode(game, "inbox/" + me).value.value(), std::nullopt);
}

TEST(LocalCloud, RepeatedGrantIsPaidOnce) {
    SavedGame saved;
    const auto inbox = [](GameDriver& game) {
        return ReadNode(game, "inbox/" + UserData::Instance()->PhotonUserID()).value.value();
    };
    saved.PlayFromFirstFrame(
        [&](GameDriver& game) {
            game.StartGame();
            TakeOwnName(game, "anna", "Anna");
            CloudPlayer::Operator().Publish(R"({"DailyChestUnlocks": 9})");
            CloudPlayer::Operator().Grant("Anna", {"coins=500"});
            // The game is killed when it has stored the goods, but hasn't told the backend yet.
            PushMessages::Instance().onMessage.Subscribe(+[](const PushMessages::Message&) {
                EXPECT_EQ(PushGrants::Waiting().Coins(), 500);
                EXPECT_NE(NbGameManager::settings.dailyChestUnlocks, 9);
                // Ends the process without destructors or exit handlers, as a kill would. The
                // status is 1 if an expectation has failed, otherwise 0.
                _exit(testing::Test::HasFailure());
            });
            // The condition never holds, so the session is meant to end in the handler above.
            PlayInRealTimeUntil(game, [] { return false; });
        },
        SavedGame::End::Crash);
    saved.Play([&](GameDriver& game) {
        // The grant is still in the inbox, because the game ended before it could confirm it.
        EXPECT_TRUE(inbox(game));
        CloudPlayer::Operator().Grant("anna", {"gems=7"}); // for the next start
    });
    saved.PlayFromFirstFrame([&](GameDriver& game) {
        game.StartGame();
        game.Wait(1);
        // The first grant was delivered again after the crash, yet the sum is 500 and not 1000.
        EXPECT_EQ(PushGrants::Waiting().Coins(), 500);
        EXPECT_EQ(PushGrants::Waiting().Gems(), 7);
        EXPECT_EQ(inbox(game), std::nullopt);
        // The published setting was not in force while the first session ran, but is after this
        // start.
        EXPECT_EQ(NbGameManager::settings.dailyChestUnlocks, 9);
    });
}
